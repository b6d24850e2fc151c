// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import {
  dateFormat,
  dateFormatStr,
  getFrequency,
  getFrequency2,
  getNumFormat,
  newsDateFormat,
  verity,
} from './terminalText';

initTranslations('zh-CN');
vi.useFakeTimers({ now: new Date(2026, 0, 31, 12, 0) });

it.each<[string, unknown, unknown]>([
  ['nothing', getNumFormat(0), 0],
  ['a small number', getNumFormat(-999.4), '-999'],
  ['thousands', getNumFormat(-12_345, 1), '12.3K'],
  ['hundred millions', getNumFormat(1e8), '1B'],
  ['trillions', getNumFormat(2.5e12, 1), '2.5T'],
  ['a day', dateFormat('20240131'), '2024-01-31'],
  ['a month', dateFormat('202401'), '2024-01'],
  ['a date that is written out', dateFormat('2024-01-31'), '2024-01-31'],
  ['a missing value', [verity('0'), verity(null), verity(0)], ['--', '--', 0]],
  ['the end of a week', dateFormatStr('2', '20240131'), '2024-01-31'],
  ['a quarter', dateFormatStr('4', '20240131'), '2024-01'],
  ['a year', dateFormatStr('6', '20240131'), '2024'],
  [
    'an unknown frequency',
    [dateFormatStr('7', '20240131'), getFrequency('7'), getFrequency2('9')],
    ['', '--', '--'],
  ],
  ['frequencies', [getFrequency('5'), getFrequency2('2')], ['半年', '工作日']],
  ['news of yesterday', newsDateFormat('2026-01-30 11:00'), '2026-01-30'],
  ['news of today', newsDateFormat('2026-01-31'), '2026-01-31'],
  ['news of this morning', newsDateFormat('2026-01-31 09:30'), '2小时前'],
  ['news of this hour', newsDateFormat('2026-01-31 11:20'), '1小时内'],
  ['news of this moment', newsDateFormat('2026-01-31 11:30'), '半小时内'],
  ['no time', newsDateFormat(''), ''],
])('writes %s', (_name, written, expected) => {
  expect(written).toEqual(expected);
});

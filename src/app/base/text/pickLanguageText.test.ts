import { expect, it } from 'vitest';
import { pickLanguageText } from './pickLanguageText';

it.each<[unknown, string]>([
  ['{"en-US":" ","zh-CN":" 中文 "}', '中文'],
  [{ 'en-US': 'English', 'zh-CN': '中文' }, 'English'],
  [' plain ', 'plain'],
  ['{broken', ''],
  ['', ''],
  [['plain'], ''],
])('%j in English is "%s"', (value, text) => {
  expect(pickLanguageText(value, 'en-US')).toBe(text);
});

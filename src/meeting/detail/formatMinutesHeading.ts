import { translate } from '~/i18n/translate';
import { isEnglishCode } from '../records/rowValues';

/** "二、", "第3、" or "3)", but not the beginning of "3.5亿元订单". */
const ORDINAL = /^(?:第\s*)?(?:[零〇一二三四五六七八九十百千万两]+、|\d+[.)、](?!\d))\s*/;
const DIGITS = ['', ...'一二三四五六七八九'];

const KNOWN_TITLES: Record<string, 'minutesTitle' | 'pointsTitle'> = {
  会议纪要: 'minutesTitle',
  会议要点: 'pointsTitle',
};

function chineseNumeral(number: number): string {
  const [tens, units] = [Math.floor(number / 10), number % 10];
  return (tens ? `${tens > 1 ? DIGITS[tens] : ''}十` : '') + DIGITS[units];
}

/** The heading of a part of the minutes, numbered by its place, whatever number the service has given it. */
export function formatMinutesHeading(title: string, index: number, language: string): string {
  const bare = title.trim().replace(ORDINAL, '').trim();
  const known = KNOWN_TITLES[bare];
  const number = index + 1;
  const ordinal = isEnglishCode(language) ? `${number}.` : `${chineseNumeral(number)}、`;
  return `${ordinal} ${known ? translate(`meeting.detail.${known}`) : bare}`;
}

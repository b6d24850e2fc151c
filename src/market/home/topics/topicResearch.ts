import dayjs from 'dayjs';
import type { TopicResearch } from '~/market/data/api/hotTopics';

const RESEARCH_TYPES = ['研报', '点评', '会议'] as const;
export type ResearchType = (typeof RESEARCH_TYPES)[number];

/** What an item is: the service says it in one of several places, if at all. */
export function researchTypeOf({ type, title, source }: TopicResearch): ResearchType | undefined {
  const words = [type, title, source].join(' ');
  return RESEARCH_TYPES.find((known) => words.includes(known));
}

const HAS_TYPE = /^【(研报|点评|会议)】/;

/** The title with its type before it, once. */
export const titleWithType = (title: string, type: ResearchType | undefined): string =>
  type && !HAS_TYPE.test(title) ? `【${type}】${title}` : title;

const DATE = /(?:\d{4}[-/.年])?(\d{1,2})[-/.月](\d{1,2})日?(?:[\sT]+(\d{1,2}):(\d{2}))?/;

const twoDigits = (text: string) => text.padStart(2, '0');

/** "2025年3月7日 9:05" gives "03/07" and "09:05"; what is no date stands there as it is. */
export function formatPublishTime(written: string): { date: string; time: string } {
  const text = written.trim();
  if (/^\d{10,13}$/.test(text)) {
    const moment = dayjs(Number(text) * (text.length === 10 ? 1000 : 1));
    return { date: moment.format('MM/DD'), time: moment.format('HH:mm') };
  }
  const [, month, day, hour, minute] = DATE.exec(text) ?? [];
  if (!month) return { date: text, time: '' };
  return {
    date: `${twoDigits(month)}/${twoDigits(day)}`,
    time: hour ? `${twoDigits(hour)}:${minute}` : '',
  };
}

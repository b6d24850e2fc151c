import { listOf, recordOf } from '~/app/base/records/read';
import { isEnglishCode, localizedText } from '../rowValues';
import { htmlToLine, htmlToText } from './htmlToText';
import type { MeetingMinute, MeetingNotes } from './MeetingNotes';

interface Options {
  locale?: string;
}

const withEnglish = (names: string[]): [string[], string[]] => [names, names.map((name) => `${name}En`)];

/** Minutes, highlights and abstract of the service's digest. */
export function parseMeetingNotes(
  reply: unknown,
  { locale = 'zh-CN' }: Options = {},
): Pick<MeetingNotes, 'minutes' | 'highlights' | 'abstract'> {
  const isEnglish = isEnglishCode(locale);
  const whole = (text: string): MeetingMinute[] =>
    text ? [{ title: isEnglish ? 'Meeting minutes' : '会议纪要', text }] : [];
  if (typeof reply === 'string') {
    const minutes = whole(htmlToText(reply));
    return { minutes, highlights: minutes.map(({ text }) => text), abstract: '' };
  }
  const data = recordOf(reply);
  const read = (source: unknown, ...names: string[]) =>
    localizedText([source], ...withEnglish(names), locale);
  const englishItems = isEnglish ? listOf(data.digestItemsEn) : [];
  const items = englishItems.length ? englishItems : listOf(data.digestItems);
  let minutes = items
    .map((item) => ({
      title: read(item, 'subTitle', 'title') || (isEnglish ? 'Key point' : '会议要点'),
      text: htmlToText(read(item, 'text', 'content')),
    }))
    .filter(({ text }) => text);
  if (!minutes.length) minutes = whole(htmlToText(read(data, 'digest', 'content', 'html', 'richText')));
  return {
    minutes,
    highlights: minutes.slice(0, 5).map(({ text }) => text),
    abstract: htmlToLine(read(data, 'abstract', 'digest')),
  };
}

/** One line, or "". */
export function parseMeetingAbstract(reply: unknown, { locale = 'zh-CN' }: Options = {}): string {
  if (typeof reply === 'string') return htmlToLine(reply);
  return htmlToLine(localizedText([reply], ...withEnglish(['digest', 'content', 'abstract']), locale));
}

import { stripHtmlTags } from '~/app/base/text/stripHtmlTags';
import { OWN_MEETING_LISTS } from '~/chat/embedded/meeting/ownMeetingLists';
import { addDaysToDate, beijingToday } from '../records/beijingTime';
import type { Meeting } from '../records/Meeting';
import { decodeEntities } from '../records/notes/decodeEntities';
import type { MeetingChange } from '../records/notes/MeetingNotes';

/** What a meeting screen shows, as far as its chat has to know. */
export interface MeetingChatMaterial {
  meeting?: Meeting;
  /** The rows of a list. */
  records?: readonly Meeting[];
  scope: string;
  /** One meeting is shown, though it may not have been loaded yet. */
  detail?: boolean;
}

const MOST_CHARS = { material: 600, minutes: 2000, transcript: 3000, changes: 2000 };
const MOST_MEETINGS = 20;
const DAYS_AHEAD = 7;

/** One line without markup, in which nothing can end the block that it stands in. */
const contextText = (value: unknown): string =>
  decodeEntities(stripHtmlTags(String(value ?? '')))
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replace(/\s+/g, ' ')
    .trim();

/** The beginning of a long list in words. Transcripts have thousands of lines, of which few are read. */
function beginningOf<T>(
  items: readonly T[] | undefined,
  limit: number,
  between: string,
  toText: (item: T) => string,
): string {
  let text = '';
  for (const item of items ?? []) {
    const next = toText(item);
    if (next) text += (text && between) + next;
    if (text.length >= limit) break;
  }
  return text.slice(0, limit);
}

const withHeading = (heading: string, text: string) => (heading && text ? `## ${heading}\n${text}` : text);

const changeText = ({ metric, statementDate, change, changeReason, keyStatement }: MeetingChange) =>
  [metric, statementDate, change, changeReason, keyStatement].map(contextText).filter(Boolean).join('｜');

function meetingSections(meeting: Meeting): string[] {
  const { id, liveId, amtgId, title, startTime, date, organization, description, summary, status } = meeting;
  const { content, permission } = meeting;
  const isDenied = permission === 'denied';
  const lines = [
    `id: ${contextText(id)}`,
    `liveId: ${contextText(liveId)}`,
    `amtgId: ${contextText(amtgId)}`,
    `标题: ${contextText(title || '未命名会议')}`,
    ...(isDenied
      ? []
      : [
          `时间: ${contextText(startTime || date || '未提供')}`,
          `机构: ${contextText(organization || '未提供')}`,
          `简介: ${contextText(description || summary || content?.abstract || '未提供')}`,
        ]),
    `状态: ${contextText(status || '未提供')}`,
  ];
  const material = `会议资料:\n${lines.join('\n').slice(0, MOST_CHARS.material)}`;
  if (isDenied) {
    return [material, '权限提示: 当前无权查看会议数据，仅提供会议标识、标题和状态，不得推测或虚构内容。'];
  }
  const minutes = beginningOf(content?.minutes, MOST_CHARS.minutes, '\n\n', (item) =>
    withHeading(contextText(item.title), contextText(item.text)),
  );
  const sections = [material, `会议纪要:\n${minutes || '暂无会议纪要；不得虚构。'}`];
  if (!minutes) {
    const transcript = beginningOf(content?.transcript, MOST_CHARS.transcript, '\n', (row) => {
      const [speaker, text, time] = row.map(contextText);
      return text && `${time && `[${time}]`}${speaker && `${speaker}：`}${text}`;
    });
    sections.push(`会议字幕（纪要缺失时使用）:\n${transcript || '暂无字幕；不得虚构。'}`);
  }
  const changes = beginningOf(content?.changes, MOST_CHARS.changes, '\n\n', ({ category, entries }) =>
    withHeading(contextText(category), entries.map(changeText).filter(Boolean).join('\n')),
  );
  return changes ? [...sections, `变化事项:\n${changes}`] : sections;
}

/** Days and times are Beijing's, as on the screen. */
function upcomingMeetingsSection({ records = [], scope }: MeetingChatMaterial): string {
  if (!OWN_MEETING_LISTS.includes(scope)) return '';
  const today = beijingToday();
  const lastDay = addDaysToDate(today, DAYS_AHEAD);
  const upcoming = new Map<string, [time: string, meeting: Meeting]>();
  for (const meeting of records) {
    const time = (meeting.startTime || meeting.date).trim().replace('T', ' ');
    const day = time.slice(0, 10);
    const isNear = addDaysToDate(day) === day && day >= today && day <= lastDay;
    // Booked and marked, a meeting is there twice.
    if (isNear && !meeting.isSample) upcoming.set(`${time} ${meeting.title}`, [time, meeting]);
  }
  if (!upcoming.size) return '';
  const lines = [...upcoming.values()]
    .sort(([a], [b]) => (a < b ? -1 : Number(a > b)))
    .slice(0, MOST_MEETINGS)
    .map(([time, { status, title, organization }]) =>
      [
        `- ${contextText(time).slice(0, 40)}`,
        contextText(status || '已安排'),
        contextText(title || '未命名会议').slice(0, 60),
        contextText(organization).slice(0, 30),
      ]
        .filter(Boolean)
        .join(' | '),
    );
  return [
    '用户自己的会议安排（当前已加载记录，今天起未来7日，最多20场，按时间升序；不代表完整日程）：',
    ...lines,
    '清单之外的个人日程请直接说明当前数据中查不到，不要推测。',
  ].join('\n');
}

function sectionsOf(material: MeetingChatMaterial): string[] {
  if (material.meeting) return meetingSections(material.meeting);
  if (material.detail) return ['会议资料未加载；请先指定会议，不得使用或延续旧会议上下文。'];
  return [upcomingMeetingsSection(material)].filter(Boolean);
}

/** A question with what the screen shows before it. Without a question it is that alone. */
export function buildMeetingChatQuestion(question: string, material: MeetingChatMaterial): string {
  const words = question.trim();
  const sections = sectionsOf(material);
  if (!sections.length) return words;
  return `<related-references>\n${sections.join('\n\n')}\n</related-references>\n${words}`;
}

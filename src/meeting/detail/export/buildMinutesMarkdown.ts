/*
 * Writes abstract, highlights, minutes and questions as Markdown, in this order. An absent section
 * comes to "" or to no piece at all, and `blocks` drops what is blank, so it leaves no gap between
 * its neighbours.
 */
import type { Meeting } from '../../records/Meeting';
import { highlightsOf } from '../../records/notes/highlightsOf';

const blocks = (...texts: (string | undefined)[]): string =>
  texts.flatMap((text) => text?.trim() || []).join('\n\n');

/** The minutes as they are saved; "" while there are none. The headings are the file's own, in every language. */
export function buildMinutesMarkdown(meeting: Meeting): string {
  const { status, hasAbstract, hasMinutes, content } = meeting;
  if (status === 'processing') return '';
  const { abstract, minutes = [], qaItems = [] } = content ?? {};
  const highlights = highlightsOf(meeting);
  // The flags are compared with `false`: an undefined one still lets its content through.
  return blocks(
    hasAbstract !== false && abstract?.trim() ? blocks('## 一分钟速览', abstract) : '',
    highlights.length ? blocks('## 会议亮点', highlights.map((text) => `- ${text}`).join('\n')) : '',
    ...(hasMinutes === false
      ? []
      : minutes.map(({ title, text }) => blocks(title.trim() && `## ${title.trim()}`, text))),
    qaItems.length ? '## 业绩会Q&A' : '',
    ...qaItems.map(({ q, a }) => blocks(q.trim() && `Q: ${q.trim()}`, a.trim() && `A: ${a.trim()}`)),
  );
}

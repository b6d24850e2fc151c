import { isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';

interface AiInsightDetail {
  title: string;
  date: string;
  content: string;
  abstract: string;
}

/** Some texts come as the JSON of a record that holds the text. */
function unwrap(value: unknown): string {
  if (typeof value !== 'string') return '';
  try {
    const { content } = recordOf(JSON.parse(value));
    return typeof content === 'string' ? content : value;
  } catch {
    return value.trim() && value;
  }
}

/** Null when the service knows no such card. */
export function parseAiInsightDetail(reply: unknown): AiInsightDetail | null {
  const detail = listOf(recordOf(reply).data).find(isRecord);
  return detail
    ? {
        title: textOf(detail.title),
        date: textOf(detail.date),
        content: unwrap(detail.content),
        abstract: unwrap(detail.abstract),
      }
    : null;
}

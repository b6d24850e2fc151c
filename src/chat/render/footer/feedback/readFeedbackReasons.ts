export interface FeedbackReason {
  code: string;
  label: string;
}

type Fields = Record<string, unknown>;

/** The label is plain, or the JSON text of a record by language. */
function labelIn(display: string, isEnglish: boolean): string {
  let texts: Fields = {};
  try {
    texts = Object(JSON.parse(display)) as Fields;
  } catch {
    // A plain text.
  }
  const { zh, en } = texts;
  return String((isEnglish ? en || zh : zh || en) || display);
}

function listOf(reply: unknown): unknown {
  const { code = 0, message, data = reply } = Object(reply) as Fields;
  if (Number(code) !== 0) throw new Error(String(message || 'Failed to load feedback options'));
  if (Array.isArray(data)) return data;
  const members = Object(data) as Fields;
  return members.feedback ?? members.data;
}

/** What the service offers as reasons for a dislike. Throws when it offers none. */
export function readFeedbackReasons(reply: unknown, isEnglish: boolean): FeedbackReason[] {
  const list = listOf(reply);
  if (!Array.isArray(list)) throw new Error('Invalid feedback options');
  return list.flatMap((entry: unknown) => {
    const { code, display } = Object(entry) as Fields;
    return code && display ? [{ code: String(code), label: labelIn(String(display), isEnglish) }] : [];
  });
}

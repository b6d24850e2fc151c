/** A tag found in the text of a question: {技能：上证行情}, {skill:Quotes}, {股票：贵州茅台|600519.SH} or {@研究员} */
export interface InlineTag {
  kind: 'skill' | 'stock' | 'expert';
  /** Between the colon (of an expert, the "@") and the closing brace, trimmed. */
  value: string;
  start: number;
  end: number;
}

const TAG = /\{\s*(技能|skill|股票)\s*[:：]([^}]+)\}/.source;
const EXPERT = /\{\s*@([^{}]+)\}/.source;

/** Tags in the order of the text. There is no escaping: a name ends at the first closing brace. */
export function findInlineTags(text = '', { includeExperts = false } = {}): InlineTag[] {
  const pattern = new RegExp(includeExperts ? `${TAG}|${EXPERT}` : TAG, 'gi');
  const tags: InlineTag[] = [];
  for (let match = pattern.exec(text); match; match = pattern.exec(text)) {
    const [{ length }, word, value, sendName] = match;
    const kind = sendName ? 'expert' : word === '股票' ? 'stock' : 'skill';
    tags.push({ kind, value: (sendName ?? value).trim(), start: match.index, end: match.index + length });
  }
  return tags;
}

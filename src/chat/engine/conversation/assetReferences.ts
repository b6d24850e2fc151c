/** Data of a market screen that a question is about. It travels in front of the question, as a block of its own. */
export interface AssetReference {
  id: string;
  /** "stock-data", "stock-logic", "research" or "hot-topic". */
  type: string;
  title: string;
  /** Where the data was taken from. */
  sourceTitle?: string;
  /** Lines of text. */
  content?: string;
}

const BEGIN = '<trellin-asset-references>';
const END = '</trellin-asset-references>';
const BLOCK = new RegExp(String.raw`${BEGIN}\s*([^]*?)\s*${END}\s*`, 'g');

const isReference = (value: unknown): value is AssetReference => {
  const { type, title } = Object(value) as Partial<AssetReference>;
  return typeof type === 'string' && typeof title === 'string';
};

const validReferences = (value: unknown): AssetReference[] =>
  Array.isArray(value) ? value.filter(isReference) : [];

export function withAssetReferences(prompt = '', references: readonly AssetReference[] = []): string {
  const valid = validReferences(references);
  if (valid.length === 0) return prompt;
  // No markup may appear inside the block.
  const json = JSON.stringify({ references: valid }).replace(/</g, String.raw`\u003c`);
  return `${BEGIN}\n${json}\n${END}\n${prompt}`;
}

/** Takes the blocks out of a text; one that can't be read stays where it is. */
export function parseAssetReferences(text = ''): { text: string; references: AssetReference[] } {
  const references: AssetReference[] = [];
  const rest = text.replace(BLOCK, (block, json: string) => {
    try {
      const found = validReferences((JSON.parse(json) as { references?: unknown } | null)?.references);
      references.push(...found);
      return found.length > 0 ? '' : block;
    } catch {
      return block;
    }
  });
  return { text: rest.trim(), references };
}

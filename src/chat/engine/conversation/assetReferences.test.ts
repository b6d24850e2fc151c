import { expect, it } from 'vitest';
import { type AssetReference, parseAssetReferences, withAssetReferences } from './assetReferences';

const stock: AssetReference = { id: '1', type: 'stock-data', title: 'A </trellin-asset-references> B' };
const topic: AssetReference = { id: '2', type: 'hot-topic', title: '算力', content: 'a\nb' };

it('brings references back as they were, whatever their texts hold', () => {
  const question = withAssetReferences(withAssetReferences('怎么看？', [topic]), [stock]);
  expect(parseAssetReferences(question)).toEqual({ text: '怎么看？', references: [stock, topic] });
  expect(withAssetReferences('怎么看？', [])).toBe('怎么看？');
});

it.each([
  ['broken JSON', '{"references":['],
  ['no references', '{"references":[]}'],
  ['nothing', 'null'],
])('leaves a block with %s in the text', (_name, json) => {
  const broken = `<trellin-asset-references>\n${json}\n</trellin-asset-references>\n`;
  const { text, references } = parseAssetReferences(`${broken}${withAssetReferences('x', [topic])}`);
  expect({ text, references }).toEqual({ text: `${broken}x`, references: [topic] });
});

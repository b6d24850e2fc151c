import { memo, useState } from 'react';
import type { MarkdownBlock } from '../markdown/MarkdownBlock';
import { MarkdownReader } from '../markdown/MarkdownReader';
import { BlockList } from './BlockView';
import { ClosedTagsContext, ReferencesContext } from './TextScope';

const SECTION_LENGTH = 16;

const holdSame = (one: { blocks: MarkdownBlock[] }, other: { blocks: MarkdownBlock[] }) =>
  one.blocks.length === other.blocks.length &&
  one.blocks.every((block, index) => block === other.blocks[index]);

/** React looks at every child of what it draws again: at a few sections of a long text, not at all its blocks. */
const Section = memo(BlockList, holdSame);

function sectionsOf(blocks: MarkdownBlock[]): MarkdownBlock[][] {
  const sections: MarkdownBlock[][] = [];
  for (let start = 0; start < blocks.length; start += SECTION_LENGTH) {
    sections.push(blocks.slice(start, start + SECTION_LENGTH));
  }
  return sections;
}

/** Draws markdown. A text that grows costs no more than its last block. */
export function MarkdownText({ text }: { text: string }) {
  const [reader] = useState(() => new MarkdownReader());
  reader.read(text);
  return (
    <ReferencesContext value={reader.references}>
      <ClosedTagsContext value={reader.closedTags}>
        {sectionsOf(reader.blocks).map((blocks, index) => (
          <Section key={index} blocks={blocks} />
        ))}
      </ClosedTagsContext>
    </ReferencesContext>
  );
}

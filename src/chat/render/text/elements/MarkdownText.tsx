import { useState } from 'react';
import { MarkdownReader } from '../markdown/MarkdownReader';
import { BlockList } from './BlockView';
import { ReferencesContext } from './TextScope';

/** Draws markdown. A text that grows costs no more than its last block. */
export function MarkdownText({ text }: { text: string }) {
  const [reader] = useState(() => new MarkdownReader());
  reader.read(text);
  return (
    <ReferencesContext value={reader.references}>
      <BlockList blocks={reader.blocks} />
    </ReferencesContext>
  );
}

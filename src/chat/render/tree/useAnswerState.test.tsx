// @vitest-environment jsdom
import { memo } from 'react';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import type { UINode, UIState } from '~/chat/engine/protocol/UIState';
import { type AnswerStateRef, useAnswerPart } from './AnswerRenderer';
import { useAnswerState } from './useAnswerState';

const links = (count: number): UINode => ({
  id: 'links',
  componentName: 'A2A.AnswerLinks',
  properties: { refList: Array.from({ length: count }, (_, index) => index) },
});
const text = (words: string): UINode => ({
  id: 'text',
  componentName: 'A2A.Markdown',
  properties: { text: words },
});

const draws = vi.fn();
const Footer = memo(function Footer({ _state }: { _state: AnswerStateRef }) {
  const node = useAnswerPart(_state, (state) => state.children?.find(({ id }) => id === 'links'));
  draws(JSON.stringify(node?.properties?.refList));
  return null;
});

const Answer = ({ state }: { state: UIState }) => <Footer _state={useAnswerState(state).answer} />;

it('draws a component again only when the part that it follows says something new', async () => {
  // Each time the whole tree anew, as some agents send it.
  for (const [words, count] of [
    ['a', 1],
    ['ab', 1],
    ['abc', 1],
    ['abc', 2],
  ] as const) {
    await drawn(<Answer state={{ children: [text(words), links(count)] }} />);
  }
  expect(draws.mock.calls.flat()).toEqual(['[0]', '[0,1]']);
});

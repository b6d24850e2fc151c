// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { buildDataSearchFallback, buildDataSearchTexts } from './dataSearchQuestions';
import { ParamsMarquee } from './ParamsMarquee';

// Set before anything is drawn, so that the component's timer moves only when the test advances
// the clock.
vi.useFakeTimers();
const page = document.body;

/**
 * Mixes plain texts and objects with entries that have no question or a blank one; those must drop
 * out, and spacing inside a text must be tidied.
 */
const args = JSON.stringify({
  questions: ['a\u200b  b', { question: 'c' }, {}, ' ', { question: 'd', type: 'web' }],
});

it('rolls the questions of a search through one line and stays at the last', async () => {
  const texts = buildDataSearchTexts(args);
  expect(texts).toEqual(['a b', 'c', 'd']);
  const draw = (isActive: boolean) =>
    drawn(<ParamsMarquee texts={texts} isActive={isActive} fallbackText={buildDataSearchFallback(args)} />);
  const offset = () => page.querySelector<HTMLElement>('.orvex-params-marquee-content')?.style.transform;
  await draw(true);
  expect(offset()).toBe('translateY(0px)');
  // Three texts need two moves of 22 px; the third wait changes nothing.
  for (const moved of ['-22px', '-44px', '-44px']) {
    act(() => vi.advanceTimersByTime(2000));
    expect(offset()).toBe(`translateY(${moved})`);
  }
  expect(vi.getTimerCount()).toBe(0);
  await draw(false);
  expect(page.textContent).toBe('a b | c | d');
  // Starting again must begin at the first text, not at the last position.
  await draw(true);
  expect(offset()).toBe('translateY(0px)');
});

// @vitest-environment jsdom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, expect, it, vi } from 'vitest';
import { buildDataSearchFallback, buildDataSearchTexts } from './dataSearchQuestions';
import { ParamsMarquee } from './ParamsMarquee';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
vi.useFakeTimers();
const page = document.createElement('div');
const root = createRoot(page);
afterEach(() => act(() => root.render(null)));

const args = JSON.stringify({
  questions: ['a\u200b  b', { question: 'c' }, {}, ' ', { question: 'd', type: 'web' }],
});

it('rolls the questions of a search through one line and stays at the last', async () => {
  const texts = buildDataSearchTexts(args);
  expect(texts).toEqual(['a b', 'c', 'd']);
  const draw = (isActive: boolean) =>
    act(() =>
      root.render(
        <ParamsMarquee texts={texts} isActive={isActive} fallbackText={buildDataSearchFallback(args)} />,
      ),
    );
  const offset = () => page.querySelector<HTMLElement>('.orvex-params-marquee-content')?.style.transform;
  draw(true);
  expect(offset()).toBe('translateY(0px)');
  for (const moved of ['-22px', '-44px', '-44px']) {
    act(() => vi.advanceTimersByTime(2000));
    expect(offset()).toBe(`translateY(${moved})`);
  }
  expect(vi.getTimerCount()).toBe(0);
  draw(false);
  expect(page.textContent).toBe('a b | c | d');
  draw(true);
  expect(offset()).toBe('translateY(0px)');
});

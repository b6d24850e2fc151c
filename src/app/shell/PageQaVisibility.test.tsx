// @vitest-environment jsdom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { PageQaVisibility } from './PageQaVisibility';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
afterEach(() => {
  delete window.__orvexFloatingAssistant;
});

const hidden = 'orvex-hide-page-qa';
const fullHeight = 'orvex-assets-detail-full-height';

it.each([
  ['/', '', false],
  ['/zoltGPT///', '', false],
  ['/zoltGPT/true', '', false],
  ['/zoltGPTs', hidden, false],
  ['/assets/chat/hot-topics', '', false],
  ['/assets/stock/600519.SH', `${hidden} ${fullHeight}`, false],
  ['/assets/stock/600519.SH/news/1', hidden, false],
  ['/assets/stock/600519.SH', '', true],
])('marks the document of %s "%s"', async (path, classes, isFloating) => {
  if (isFloating) window.__orvexFloatingAssistant = true;
  const root = createRoot(document.createElement('div'));
  await act(() =>
    root.render(
      <MemoryRouter initialEntries={[path]}>
        <PageQaVisibility />
      </MemoryRouter>,
    ),
  );
  expect(document.documentElement.className).toBe(classes);
  await act(() => root.unmount());
  expect(document.documentElement.className).toBe('');
});

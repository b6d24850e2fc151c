// @vitest-environment jsdom
import { MemoryRouter } from 'react-router';
import { afterEach, expect, it } from 'vitest';
import { drawn } from '~/ui/drawn';
import { PageQaVisibility } from './PageQaVisibility';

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
  await drawn(
    <MemoryRouter initialEntries={[path]}>
      <PageQaVisibility />
    </MemoryRouter>,
  );
  expect(document.documentElement.className).toBe(classes);
  await drawn(null);
  expect(document.documentElement.className).toBe('');
});

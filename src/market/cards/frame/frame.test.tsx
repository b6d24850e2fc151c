// @vitest-environment jsdom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BusinessCard } from './BusinessCard';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

const place = document.createElement('div');
let root: ReturnType<typeof createRoot>;
beforeEach(() => {
  root = createRoot(place);
});
afterEach(() => act(() => root.unmount()));

const texts = { title: 'T', loadingLabel: 'L', emptyText: 'E', errorText: 'F', retryText: 'R' };
const retry = vi.fn();

it.each([
  ['its body', { status: 'ready' }, 'Tbody'],
  ['that it has nothing', { status: 'empty' }, 'TE'],
  ['nothing at all when it has nothing and may hide', { status: 'empty', hideWhenEmpty: true }, ''],
  ['a failure with a way to try again', { status: 'error', hideWhenEmpty: true, onRetry: retry }, 'TFR'],
  ['a failure that can’t be tried again', { status: 'error' }, 'TF'],
] as const)('shows %s', (_name, props, shown) => {
  act(() =>
    root.render(
      <BusinessCard {...texts} {...props}>
        body
      </BusinessCard>,
    ),
  );
  expect(place.textContent).toBe(shown);
});

it('changes its view by the keys of its tabs, also while one loads', () => {
  const choose = vi.fn();
  const tabs = [0, 1].map((key) => ({ key, label: `tab ${key}` }));
  act(() =>
    root.render(<BusinessCard {...texts} status="loading" tabs={tabs} activeTab={0} onTabChange={choose} />),
  );
  act(() => place.querySelectorAll<HTMLElement>('[role=tab]')[1].click());
  expect(choose).toHaveBeenCalledWith(1);
  expect(place.querySelector('[aria-selected=true]')?.textContent).toBe('tab 0');
});

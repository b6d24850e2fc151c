// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { BusinessCard } from './BusinessCard';

/**
 * The checks compare the text of the whole body, so text left there by an earlier case would break
 * them.
 */
const place = document.body;

/**
 * One letter each, so that an expected string spells which parts show and in which order: `TFR` is
 * title, failure, retry button.
 */
const texts = { title: 'T', loadingLabel: 'L', emptyText: 'E', errorText: 'F', retryText: 'R' };
const retry = vi.fn();

// `hideWhenEmpty` counts for `empty` alone: the third row vanishes, the fourth still shows its
// failure.
it.each([
  ['its body', { status: 'ready' }, 'Tbody'],
  ['that it has nothing', { status: 'empty' }, 'TE'],
  ['nothing at all when it has nothing and may hide', { status: 'empty', hideWhenEmpty: true }, ''],
  ['a failure with a way to try again', { status: 'error', hideWhenEmpty: true, onRetry: retry }, 'TFR'],
  ['a failure that can’t be tried again', { status: 'error' }, 'TF'],
] as const)('shows %s', async (_name, props, shown) => {
  await drawn(
    <BusinessCard {...texts} {...props}>
      body
    </BusinessCard>,
  );
  expect(place.textContent).toBe(shown);
});

it('changes its view by the keys of its tabs, also while one loads', async () => {
  const choose = vi.fn();
  const tabs = [0, 1].map((key) => ({ key, label: `tab ${key}` }));
  await drawn(<BusinessCard {...texts} status="loading" tabs={tabs} activeTab={0} onTabChange={choose} />);
  act(() => place.querySelectorAll<HTMLElement>('[role=tab]')[1].click());
  // The number 1 must come back, although `CardTabs` passes places on as strings.
  expect(choose).toHaveBeenCalledWith(1);
  // `activeTab` stays 0 here: the card reports a choice, its parent holds it.
  expect(place.querySelector('[aria-selected=true]')?.textContent).toBe('tab 0');
});

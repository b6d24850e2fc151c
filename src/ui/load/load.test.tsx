// @vitest-environment jsdom
import i18next from 'i18next';
import { act } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { setManualVisible } from '~/app/host/page/pageVisibility';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '../drawn';
import { LoadState } from './LoadState';
import { type UseLoadOptions, useLoad } from './useLoad';

const place = document.body;
let answers: { resolve: (text: string) => void; reject: (error: Error) => void }[];

function Screen({ name, options }: { name: string | false; options?: UseLoadOptions }) {
  const text = useLoad(
    name,
    () => new Promise<string>((resolve, reject) => answers.push({ resolve, reject })),
    options,
  );
  return (
    <>
      {text.data}
      <LoadState of={text} waiting="wait" failed="failed" isLine />
    </>
  );
}

const show = (name: string | false, options?: UseLoadOptions) =>
  drawn(<Screen name={name} options={options} />);
const answer = (place: number, text: string) => act(async () => answers[place].resolve(text));
const pass = (minutes: number) => act(async () => void vi.advanceTimersByTime(minutes * 60_000));

beforeEach(() => {
  vi.useFakeTimers();
  answers = [];
});

it('drops the late answer to an earlier key, and keeps what is there through a failed load', async () => {
  await show('a');
  expect(place.textContent).toBe('wait');
  await show('b');
  await act(async () => answers[1].resolve('B'));
  await act(async () => answers[0].resolve('A'));
  expect(place.textContent).toBe('B');
  await show(false);
  await show('b');
  await act(async () => answers[2].reject(new Error('offline')));
  expect(place.textContent).toBe('Bfailed');
  await act(async () => place.querySelector('button')?.click());
  await act(async () => answers[3].resolve('B2'));
  expect(place.textContent).toBe('B2');
});

it('tells after half a minute that nothing comes, and still takes what comes later', async () => {
  await show('a');
  await pass(0.4);
  expect(place.textContent).toBe('wait');
  await pass(0.1);
  expect(place.textContent).toBe('failed');
  await answer(0, 'A');
  expect(place.textContent).toBe('A');
  await show('b', { limitMs: Number.POSITIVE_INFINITY });
  await pass(60);
  expect(place.textContent).toBe('wait');
});

it.each([
  [29, {}, 1],
  [30, {}, 2],
  [30, { isOnce: true }, 1],
])('after %d minutes away, with %o, has loaded %d times', async (minutes, options, loads) => {
  await show('a', options);
  await answer(0, 'old');
  await act(async () => setManualVisible(false));
  await pass(minutes);
  await act(async () => setManualVisible(true));
  expect(answers).toHaveLength(loads);
  expect(place.textContent).toBe('old');
});

it('loads again behind what is there when the reader changes the language', async () => {
  initTranslations('zh-CN');
  await show('a');
  await answer(0, '茅台');
  await act(() => i18next.changeLanguage('en-US'));
  expect(place.textContent).toBe('茅台');
  await answer(1, 'Moutai');
  expect(place.textContent).toBe('Moutai');
});

// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, it } from 'vitest';
import { drawn } from '../drawn';
import { LoadState } from './LoadState';
import { useLoad } from './useLoad';

const place = document.body;
let answers: { resolve: (text: string) => void; reject: (error: Error) => void }[];

function Screen({ name }: { name: string | false }) {
  const text = useLoad(
    name,
    () => new Promise<string>((resolve, reject) => answers.push({ resolve, reject })),
  );
  return (
    <>
      {text.data}
      <LoadState of={text} waiting="wait" failed="failed" isLine />
    </>
  );
}

const show = (name: string | false) => drawn(<Screen name={name} />);

beforeEach(() => {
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

// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { MemoryRouter, type NavigateFunction, Route, Routes, useNavigate } from 'react-router';
import { expect, it } from 'vitest';
import { drawn } from './drawn';
import { useReturnState } from './useReturnState';

let go: NavigateFunction;
let type: (text: string) => void;

function Search() {
  const [text, setText] = useReturnState('search', 'nothing');
  const navigate = useNavigate();
  useEffect(() => {
    go = navigate;
    type = setText;
  });
  return text;
}

it('keeps what was entered for whoever comes back, and begins a new visit anew', async () => {
  const page = await drawn(
    <MemoryRouter>
      <Routes>
        <Route index element={<Search />} />
        <Route path="*" element={null} />
      </Routes>
    </MemoryRouter>,
  );
  const after = async (step: () => unknown) => {
    await act(async () => void step());
    return page.textContent;
  };
  expect(await after(() => type('bank'))).toBe('bank');
  expect(await after(() => go('/found'))).toBe('');
  expect(await after(() => go(-1))).toBe('bank');
  expect(await after(() => go('/found'))).toBe('');
  expect(await after(() => go('/'))).toBe('nothing');
});

// @vitest-environment jsdom
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { expect, it, vi } from 'vitest';
import { act } from 'react';
import { appStore } from '~/chat/engine/store/store';
import { drawn } from '~/ui/drawn';
import { FileViewTree } from './FileViewTree';

const SCRIPT = '# Reads\nfor line in file:\n    print("```")';

it.each([
  ['run.py', 'pre', SCRIPT],
  ['notes.md', 'h1', 'Reads'],
])('shows %s as it is meant to be read', async (name, tag, text) => {
  await drawn(
    <Provider store={appStore}>
      <MemoryRouter>
        <FileViewTree nodes={[{ type: 'file', name, path: name, content: SCRIPT }]} />
      </MemoryRouter>
    </Provider>,
  );
  await act(async () => document.querySelector<HTMLElement>('.FileViewTree-node-btn')!.click());
  await vi.waitFor(() => expect(document.querySelector(tag)?.textContent?.trim()).toBe(text));
});

// @vitest-environment jsdom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { appStore } from '~/chat/engine/store/store';
import { ArtifactsList } from './ArtifactsList';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

it('empties its box of everything when the note closes, and can open again', async () => {
  const place = document.createElement('div');
  const root = createRoot(place);
  const draw = (noteId: string) =>
    act(async () =>
      root.render(
        <Provider store={appStore}>
          <ArtifactsList noteId={noteId}>note {noteId}</ArtifactsList>
        </Provider>,
      ),
    );
  await draw('1');
  const box = place.querySelector('#artifacts-parts');
  box?.insertAdjacentHTML('afterbegin', '<b>foreign</b>');
  expect(box?.textContent).toBe('foreignnote 1');
  await draw('');
  expect(box?.childNodes).toHaveLength(0);
  await draw('2');
  expect(box?.textContent).toBe('note 2');
});

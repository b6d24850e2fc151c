// @vitest-environment jsdom
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { drawn } from '~/ui/drawn';
import { appStore } from '~/chat/engine/store/store';
import { ArtifactsList } from './ArtifactsList';

it('empties its box of everything when the note closes, and can open again', async () => {
  const draw = (noteId: string) =>
    drawn(
      <Provider store={appStore}>
        <ArtifactsList noteId={noteId}>note {noteId}</ArtifactsList>
      </Provider>,
    );
  const place = await draw('1');
  const box = place.querySelector('#artifacts-parts');
  // Put in behind React's back, as other code may do; React won't remove it when the note closes.
  box?.insertAdjacentHTML('afterbegin', '<b>foreign</b>');
  expect(box?.textContent).toBe('foreignnote 1');
  await draw('');
  expect(box?.childNodes).toHaveLength(0);
  // Emptying the box by hand must not keep React from inserting its part again, and the foreign
  // element must not come back.
  await draw('2');
  expect(box?.textContent).toBe('note 2');
});

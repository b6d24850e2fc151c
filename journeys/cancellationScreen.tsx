/*
 * Mounts the sheet for cancelling an account behind a single button, so a test can reach it.
 */
import { MemoryRouter } from 'react-router';
import { CancellationSheet } from '~/account/settings/cancellation/CancellationSheet';
import { useAccountCancellation } from '~/account/settings/cancellation/useAccountCancellation';
import { mountScreen } from './mountScreen';

/** No screen offers it yet. */
function Screen() {
  // The hook holds the state: start begins the process, and sheet carries the props that the sheet
  // is drawn from.
  const { start, sheet } = useAccountCancellation();
  return (
    <>
      <button type="button" id="cancel-account" onClick={() => void start()}>
        …
      </button>
      <CancellationSheet {...sheet} />
    </>
  );
}

void mountScreen(
  <MemoryRouter>
    <Screen />
  </MemoryRouter>,
);

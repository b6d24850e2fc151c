import { bringNear } from '../whenNear';

/** Charts, diagrams and pictures load apart; one that hangs isn't waited for longer. */
const LOADING_MS = 10_000;
/** When nothing has changed for so long, everything is there. */
const QUIET_MS = 800;
const BEAT_MS = 100;

export const beat = () => new Promise((resolve) => setTimeout(resolve, BEAT_MS));

/** What the reader hasn't come near has yet to be drawn. */
export async function awaitContent(rows: readonly HTMLElement[]): Promise<void> {
  let changedAt = performance.now();
  const observer = new MutationObserver(() => {
    changedAt = performance.now();
  });
  for (const row of rows) observer.observe(row, { childList: true, subtree: true, characterData: true });
  const isLoading = (row: HTMLElement) =>
    !!row.querySelector('[aria-busy=true]') ||
    Array.from(row.querySelectorAll('img')).some((one) => !one.complete);
  const end = changedAt + LOADING_MS;
  do {
    for (const row of rows) {
      // Rows of a long list rest undrawn far from the reader.
      row.closest('[data-rests]')?.removeAttribute('data-rests');
      bringNear(row);
    }
    await beat();
  } while (performance.now() < end && (performance.now() - changedAt < QUIET_MS || rows.some(isLoading)));
  observer.disconnect();
}

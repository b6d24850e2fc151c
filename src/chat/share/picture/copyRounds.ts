import { bringNear } from '~/ui/whenNear';
import { hurryRounds } from '~/chat/engine/item/hurryRounds';

/** A list that hasn't drawn its rounds by then never will. */
const DRAWING_MS = 30_000;
/** Charts, diagrams and pictures load apart; one that hangs isn't waited for longer. */
const LOADING_MS = 10_000;
/** When nothing has changed for so long, everything is there. */
const QUIET_MS = 800;
const BEAT_MS = 100;

const beat = () => new Promise((resolve) => setTimeout(resolve, BEAT_MS));

const rowsOf = (list: Element, taskId: string) =>
  list.querySelectorAll<HTMLElement>(`.chat-list-item[data-task-id="${CSS.escape(taskId)}"]`);

interface WantedRounds {
  list: Element;
  taskIds: string[];
  /** How many rounds there must be. */
  count: number;
  signal: AbortSignal;
}

/** Long conversations draw their rounds bit by bit. */
async function awaitRows({ list, taskIds, count, signal }: WantedRounds): Promise<HTMLElement[]> {
  const calmDown = hurryRounds();
  try {
    for (const end = performance.now() + DRAWING_MS; ; await beat()) {
      const rows = taskIds.flatMap((taskId) => [...rowsOf(list, taskId)]);
      if (rows.length >= count) return rows;
      if (signal.aborted || performance.now() > end)
        throw new Error(`${rows.length} of ${count} rounds are drawn`);
    }
  } finally {
    calmDown();
  }
}

/** What the reader hasn't come near has yet to be drawn. */
async function awaitContent(rows: HTMLElement[]): Promise<void> {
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
      // Rounds far away rest undrawn.
      row.closest('[data-rests]')?.removeAttribute('data-rests');
      bringNear(row);
    }
    await beat();
  } while (performance.now() < end && (performance.now() - changedAt < QUIET_MS || rows.some(isLoading)));
  observer.disconnect();
}

/** What belongs to the reader's hand, not to the answer. */
const CONTROLS = [
  '.orvex-question-share-select',
  '.orvex-icon-share-select-box',
  '.copy-button-table',
  '.copy-code-btn',
  '.orvex-plot-fullscreen-btn',
  '.tool-eye',
  '.agent-step__eye',
  '.orvex-answer-footer-actions',
  '.a2a-suggest-content-box',
  '.skill-survey-external-slot',
  '.skill-feedback-wrap',
  '.PresentFiles-toggle',
  '.question-text-fold',
].join(',');

/** A canvas is copied without what is drawn on it. */
function replaceCanvases(row: HTMLElement, copy: HTMLElement): void {
  const sources = row.querySelectorAll('canvas');
  copy.querySelectorAll('canvas').forEach((canvas, position) => {
    const picture = new Image();
    picture.src = sources[position].toDataURL();
    picture.className = canvas.className;
    picture.style.cssText = canvas.style.cssText;
    canvas.replaceWith(picture);
  });
}

function copyRow(row: HTMLElement, position: number): HTMLElement {
  const copy = document.importNode(row, true);
  copy.id = `shared-${(row.dataset.taskId ?? '').replace(/-/g, '_')}-${position}`;
  copy.style.minHeight = '';
  replaceCanvases(row, copy);
  for (const control of copy.querySelectorAll(CONTROLS)) control.remove();
  // How the answer came about is part of what is shared, and nobody can open a picture.
  for (const folded of copy.querySelectorAll('.thinking-collapse, .PresentFiles')) {
    folded.classList.add('is-expanded');
  }
  for (const folded of copy.querySelectorAll('.is-folded')) folded.classList.remove('is-folded');
  for (const folded of copy.querySelectorAll('details')) folded.open = true;
  return copy;
}

/** Copies of the chosen rounds, whole and in their order. */
export async function copyRounds(wanted: WantedRounds): Promise<HTMLElement[]> {
  const rows = await awaitRows(wanted);
  await awaitContent(rows);
  if (wanted.signal.aborted) throw new Error('Nobody waits any more');
  return rows.map(copyRow);
}

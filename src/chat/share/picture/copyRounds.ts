import { needRounds } from '~/chat/engine/item/neededRounds';
import { awaitContent, beat } from '~/ui/capture/awaitContent';
import { pictureBehind } from '~/ui/capture/drawElement';

/** A list that hasn't drawn its rounds by then never will. */
const DRAWING_MS = 30_000;
/**
 * Pixels in the list. No browser draws a picture of so much, even one that is wider than the list, and the rounds alone may
 * take more than a phone has.
 */
const MOST_HEIGHT = 200_000;

const rowsOf = (list: Element, taskId: string) =>
  list.querySelectorAll<HTMLElement>(`.chat-list-item[data-task-id="${CSS.escape(taskId)}"]`);

/** Rounds that are still empty have their height, too. */
function heightOf(list: Element, taskIds: string[]): number {
  const rounds = [...list.querySelectorAll<HTMLElement>('.chat-list-round')];
  const chosen = rounds.filter(({ dataset }) => taskIds.includes(dataset.taskId ?? ''));
  return chosen.reduce((sum, { offsetHeight }) => sum + offsetHeight, 0);
}

interface WantedRounds {
  list: Element;
  taskIds: string[];
  /** How many rounds there must be. */
  count: number;
  signal: AbortSignal;
}

async function awaitRows({ list, taskIds, count, signal }: WantedRounds): Promise<HTMLElement[]> {
  for (const end = performance.now() + DRAWING_MS; ; await beat()) {
    if (heightOf(list, taskIds) > MOST_HEIGHT) throw new Error('The rounds are too long for a picture');
    const rows = taskIds.flatMap((taskId) => [...rowsOf(list, taskId)]);
    if (rows.length >= count) return rows;
    if (signal.aborted || performance.now() > end)
      throw new Error(`${rows.length} of ${count} rounds are drawn`);
  }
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

/** Word documents. */
async function replaceShadows(row: HTMLElement, copy: HTMLElement): Promise<void> {
  const copies = copy.querySelectorAll('*');
  const sources = Array.from(row.querySelectorAll<HTMLElement>('*'));
  await Promise.all(
    sources.map(async (source, position) => {
      if (source.shadowRoot) copies[position].append(await pictureBehind(source, source.shadowRoot));
    }),
  );
}

async function copyRow(row: HTMLElement, position: number): Promise<HTMLElement> {
  const copy = document.importNode(row, true);
  copy.id = `shared-${(row.dataset.taskId ?? '').replace(/-/g, '_')}-${position}`;
  copy.style.minHeight = '';
  replaceCanvases(row, copy);
  await replaceShadows(row, copy);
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
  const letGo = needRounds(wanted.taskIds);
  try {
    const rows = await awaitRows(wanted);
    await awaitContent(rows);
    if (wanted.signal.aborted) throw new Error('Nobody waits any more');
    return await Promise.all(rows.map(copyRow));
  } finally {
    letGo();
  }
}

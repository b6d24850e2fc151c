import { blocks } from './blocks';
import { related } from './relatedReports';
import { trackReader } from './trackReader';

/** How long a row has to stay in view until it counts as seen. */
const SEEN_MS = 2000;
/** A research report, in the terms of those who count. */
const REPORT = '4';

let band = { top: 0, bottom: 0 };
let inView: number[] = [];
let counted: number[] = [];
let timer: ReturnType<typeof setTimeout> | undefined;

/** At least half of the row lies in the band. */
function isExposed(row: Element): boolean {
  const { top, bottom, height } = row.getBoundingClientRect();
  const holds = (edge: number) => edge >= 0 && edge >= band.top && edge <= band.bottom;
  return (
    (holds(top) && top + height / 2 <= band.bottom) || (holds(bottom) && bottom - height / 2 >= band.top)
  );
}

const exposedRows = (): number[] =>
  [...blocks['qelm-related'].querySelectorAll<HTMLElement>('.related-qelm-item')]
    .filter(isExposed)
    .map(({ dataset }) => Number(dataset.index));

function count(): void {
  const seen = exposedRows().filter((index) => inView.includes(index));
  for (const index of seen) {
    const report = related.reports[index];
    if (counted.includes(index) || !report) continue;
    trackReader('922300020116', {
      RecommendID: '',
      bhvtype: 'exposure',
      ItemID: report.id,
      Itemtype: REPORT,
      Rank: `${index + 1}`,
      RelatedItemID: related.source,
      RelatedItemtype: REPORT,
    });
  }
  if (seen.length) counted = seen;
}

/** The phone tells which band of the page is visible, in the page's own coordinates. */
export function sendQelmFunction(top: number, bottom: number): void {
  band = { top: Number(top), bottom: Number(bottom) };
  const exposed = exposedRows();
  if (exposed.join() === inView.join()) return;
  inView = exposed;
  clearTimeout(timer);
  timer = setTimeout(count, SEEN_MS);
}

addEventListener('pagehide', () => clearTimeout(timer));

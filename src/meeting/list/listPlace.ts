/** What a reader has before his eyes: a meeting, and where it stands. */
export interface ListPlace {
  meetingId?: string;
  /** Its day, in case the meeting has gone. */
  day: string;
  /** How far each lies below the beginning of the list, in pixels. */
  rowOffset: number;
  dayOffset: number;
  scrollTop: number;
}

const topIn = (box: Element, element: Element) =>
  element.getBoundingClientRect().top - box.getBoundingClientRect().top;

const offsetIn = (box: Element, element: Element) => topIn(box, element) + box.scrollTop;

/** The heading of the day whose meetings stand at the upper edge. */
function headingAtTop(box: Element): HTMLElement | undefined {
  const headings = box.querySelectorAll<HTMLElement>('[data-meeting-date-key]');
  // Days lie one below the other: each look rules out half of them.
  let [from, to] = [0, headings.length - 1];
  while (from < to) {
    const middle = Math.ceil((from + to) / 2);
    if (topIn(box, headings[middle]) <= 1) from = middle;
    else to = middle - 1;
  }
  return headings[from];
}

export function readListPlace(box: Element): ListPlace | undefined {
  const heading = headingAtTop(box);
  const block = heading?.parentElement;
  if (!heading || !block) return undefined;
  // The heading stays in sight, above the meetings of its day.
  const row = [...block.querySelectorAll<HTMLElement>('[data-meeting-id]')].find(
    (element) => topIn(box, element) + element.offsetHeight > heading.offsetHeight,
  );
  return {
    meetingId: row?.dataset.meetingId,
    day: heading.dataset.meetingDateKey ?? '',
    rowOffset: row ? offsetIn(box, row) : 0,
    dayOffset: offsetIn(box, block),
    scrollTop: box.scrollTop,
  };
}

export const findDay = (box: Element, day: string): Element | null | undefined =>
  box.querySelector(`[data-meeting-date-key="${CSS.escape(day)}"]`)?.parentElement;

/** How far the rows before the reader's eyes have moved since. */
export function shiftOf(box: Element, { meetingId, day, rowOffset, dayOffset }: ListPlace): number {
  const row = meetingId && box.querySelector(`[data-meeting-id="${CSS.escape(meetingId)}"]`);
  if (row) return offsetIn(box, row) - rowOffset;
  const block = findDay(box, day);
  return block ? offsetIn(box, block) - dayOffset : 0;
}

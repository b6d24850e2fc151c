const WIDTH = 250;
const ENTRY_HEIGHT = 40;
/** Above and below the entries. */
const PADDING = 20;
/** Between the menu and the row. */
const GAP = 8;
/** Between the menu and the edge of the window. */
const MARGIN = 10;

const within = (value: number, most: number) => Math.max(MARGIN, Math.min(value, most));

/** Below the pressed row, or above it where there is no room. */
export function placeRowMenu(
  row: Pick<DOMRect, 'left' | 'top' | 'bottom'>,
  entryCount: number,
  { innerWidth, innerHeight }: Pick<Window, 'innerWidth' | 'innerHeight'> = window,
) {
  const width = Math.min(WIDTH, innerWidth - 2 * MARGIN);
  const height = entryCount * ENTRY_HEIGHT + PADDING;
  const below = row.bottom + GAP;
  const top = below + height <= innerHeight - MARGIN ? below : row.top - GAP - height;
  return {
    width,
    left: within(row.left, innerWidth - width - MARGIN),
    top: within(top, innerHeight - height - MARGIN),
  };
}

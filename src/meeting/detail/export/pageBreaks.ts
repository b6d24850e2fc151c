/** From top to bottom, in pixels. */
export interface Line {
  top: number;
  bottom: number;
}

/** Where the pages of a text begin, so that none ends in the middle of a line. */
export function pageBreaks(lines: readonly Line[], height: number, pageHeight: number): number[] {
  const starts = [0];
  for (let start = 0; start + pageHeight < height;) {
    let end = start + pageHeight;
    const crossing = () => lines.find(({ top, bottom }) => top > start && top < end && bottom > end);
    // Moved up it may cut another one, as in the cells of a table.
    for (let line = crossing(); line; line = crossing()) end = line.top;
    starts.push(end);
    start = end;
  }
  return starts;
}

/** Formulas carry their source along, which no reader sees. */
function visibleText(element: Element): string {
  if (!element.querySelector('annotation')) return element.textContent ?? '';
  const copy = element.cloneNode(true) as Element;
  for (const source of copy.querySelectorAll('annotation')) source.remove();
  return copy.textContent ?? '';
}

/** Spreadsheets would run what an answer has read elsewhere. Amounts and their signs stay as they are. */
const FORMULA = /^(?=[=@]|[+-].*[a-z][(|])/i;

const cellText = (cell: Element) => visibleText(cell).replace(/\s+/g, ' ').trim().replace(FORMULA, "'");

/** A drawn table as spreadsheets take it. Empty cells stay, so that numbers stay under their headers. */
export const tableCopyText = (table: HTMLTableElement): string =>
  Array.from(table.rows, (row) => Array.from(row.cells, cellText))
    .filter((cells) => cells.some(Boolean))
    .map((cells) => cells.join('\t'))
    .join('\n');

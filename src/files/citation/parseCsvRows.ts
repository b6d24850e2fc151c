/** Rows of trimmed fields; rows without any text are left out. Agents write quotes also in the middle of a field. */
export function parseCsvRows(text: string, delimiter = ',', quote = '"'): string[][] {
  const rows: string[][] = [];
  let row: string[] = [];
  let field = '';
  let isQuoted = false;
  const endField = () => {
    row.push(field.trim());
    field = '';
  };
  const endRow = () => {
    endField();
    if (row.some(Boolean)) rows.push(row);
    row = [];
  };

  for (let at = 0; at < text.length; at += 1) {
    const character = text[at];
    const pair = character + text[at + 1];
    if (isQuoted && character === quote && pair === quote + quote) {
      field += quote;
      at += 1;
    } else if (character === quote) isQuoted = !isQuoted;
    else if (isQuoted) field += character;
    else if (character === delimiter) endField();
    else if (character === '\n' || character === '\r') {
      endRow();
      if (pair === '\r\n') at += 1;
    } else field += character;
  }
  endRow();
  return rows;
}

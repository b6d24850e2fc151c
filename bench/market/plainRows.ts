import type { FormattedCell } from '../../src/assets/hqformat/FormattedCell';

interface PlainTable {
  columns: { name: string; kind: string }[];
  rows: (string | number)[][];
}

const UPDOWN = ['match', 'change', 'changerange'];

/** The plain way from JSON to the same rows: parse, then one cell after the other with `toFixed`. */
export function plainRows(
  json: string,
  isFormatted: (name: string) => boolean,
): Record<string, FormattedCell>[] {
  const { columns, rows } = JSON.parse(json) as PlainTable;
  const names = columns.map(({ name }) => name.toLowerCase());
  const formats = names.map(isFormatted);
  const [preclose, change] = [names.indexOf('preclose'), names.indexOf('match')];
  return rows.map((values) => {
    const row: Record<string, FormattedCell> = {};
    values.forEach((value, index) => {
      const { kind } = columns[index];
      const text = typeof value === 'string' || !formats[index];
      const sign =
        index === change ? Math.sign(Number(value) - Number(values[preclose])) : Math.sign(Number(value));
      row[names[index]] = {
        value: text ? value : value.toFixed(kind === 'integer' ? 0 : 2),
        updown: UPDOWN.includes(names[index]) ? sign : 0,
        tickupdown: 0,
        valueType: text && typeof value === 'number' ? (kind === 'time' ? 2 : 1) : 0,
        invalid: 0,
        noaccess: 0,
      };
    });
    return row;
  });
}

import type { DataTable } from './dataTable';
import { escapeXml, formats, head, officeArchive, relation, relations, relationships } from './officeArchive';

/** A text stays one, whatever it looks like; dates and shares are numbers with a form. */
export type Cell = string | number | { date: Date } | { share: number };

export interface Sheet {
  name: string;
  /** An empty row is left out of the file, as spreadsheets do. */
  rows: readonly (readonly Cell[])[];
}

const DAY_MS = 86_400_000;
/** Days are counted from here. */
const DAY_ZERO = Date.UTC(1899, 11, 30);

function cell(value: Cell): string {
  if (value === '') return '<c/>';
  if (typeof value === 'string') return `<c t="inlineStr"><is><t>${escapeXml(value)}</t></is></c>`;
  if (typeof value === 'number') return `<c><v>${value}</v></c>`;
  if ('share' in value) return `<c s="2"><v>${value.share}</v></c>`;
  return `<c s="1"><v>${(value.date.getTime() - DAY_ZERO) / DAY_MS}</v></c>`;
}

const STYLES = `${head}<styleSheet xmlns="${formats}/spreadsheetml/2006/main"><numFmts count="1"><numFmt numFmtId="164" formatCode="yyyy\\-mm\\-dd"/></numFmts><fonts count="1"><font/></fonts><fills count="1"><fill/></fills><borders count="1"><border/></borders><cellStyleXfs count="1"><xf/></cellStyleXfs><cellXfs count="3"><xf/><xf numFmtId="164" applyNumberFormat="1"/><xf numFmtId="10" applyNumberFormat="1"/></cellXfs></styleSheet>`;

export function workbook(sheets: readonly Sheet[]): Buffer {
  const names = sheets.map(
    // Names of sheets are short and lack some signs.
    ({ name }, index) =>
      `<sheet name="${escapeXml(name.replace(/[\\/?*[\]:]/g, ' ').slice(0, 31))}" sheetId="${index + 1}" r:id="sheet${index + 1}"/>`,
  );
  const sheetOf = ({ rows }: Sheet) =>
    `${head}<worksheet xmlns="${formats}/spreadsheetml/2006/main"><sheetData>${rows
      .map((row, index) => row.length && `<row r="${index + 1}">${row.map(cell).join('')}</row>`)
      .filter(Boolean)
      .join('')}</sheetData></worksheet>`;
  const paths = sheets.map((_, index) => `worksheets/sheet${index + 1}.xml`);
  return officeArchive({
    main: 'xl/workbook.xml',
    types: {
      'xl/workbook.xml': 'spreadsheetml.sheet.main',
      'xl/styles.xml': 'spreadsheetml.styles',
      ...Object.fromEntries(paths.map((path) => [`xl/${path}`, 'spreadsheetml.worksheet'])),
    },
    parts: {
      'xl/workbook.xml': `${head}<workbook xmlns="${formats}/spreadsheetml/2006/main" xmlns:r="${relations}"><sheets>${names.join('')}</sheets></workbook>`,
      'xl/_rels/workbook.xml.rels': relationships(
        relation('styles', 'styles', 'styles.xml'),
        ...paths.map((path, index) => relation(`sheet${index + 1}`, 'worksheet', path)),
      ),
      'xl/styles.xml': STYLES,
      ...Object.fromEntries(paths.map((path, index) => [`xl/${path}`, sheetOf(sheets[index])])),
    },
  });
}

export const workbookOf = ({ title, columns, rows }: DataTable): Buffer =>
  workbook([
    {
      name: title,
      rows: [columns.map(({ name, unit }) => (unit ? `${name} (${unit})` : name)), ...rows],
    },
  ]);

/*
 * Writes a data table as a spreadsheet and a report as a text document, both as ZIP archives of
 * XML parts. Each export builds the XML of its own parts as strings and hands them to `archive`,
 * which adds the content types and the root relationship. The parts find each other by paths and
 * ids, so these must agree wherever they are repeated.
 */
import type { DataTable } from './dataTable';
import type { Report } from './report';
import { zip } from './zip';

const head = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>';
const formats = 'http://schemas.openxmlformats.org';
const relations = `${formats}/officeDocument/2006/relationships`;

const escape = (text: string | number) =>
  String(text).replace(/[<>&]/g, (sign) => ({ '<': '&lt;', '>': '&gt;', '&': '&amp;' })[sign]!);

/**
 * `target` is relative to the folder of the part that owns the relationship: from
 * `xl/workbook.xml`, `worksheets/sheet1.xml` means `xl/worksheets/sheet1.xml`.
 */
const relation = (id: string, type: string, target: string) =>
  `<Relationship Id="${id}" Type="${relations}/${type}" Target="${target}"/>`;

/**
 * `type` is given without its ending, since `.main+xml` is added for the main part. `types` takes
 * finished `Override` elements for further parts, which would otherwise count as plain
 * `application/xml`.
 */
function archive(main: string, type: string, parts: Record<string, string>, types = ''): Buffer {
  return zip({
    '[Content_Types].xml': `${head}<Types xmlns="${formats}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Default Extension="xml" ContentType="application/xml"/><Override PartName="/${main}" ContentType="application/vnd.openxmlformats-officedocument.${type}.main+xml"/>${types}</Types>`,
    '_rels/.rels': `${head}<Relationships xmlns="${formats}/package/2006/relationships">${relation('main', 'officeDocument', main)}</Relationships>`,
    ...parts,
  });
}

export function workbook({ title, columns, rows }: DataTable): Buffer {
  // The sheet has no other place for units, so they join the header: "Change (%)".
  const names = columns.map(({ name, unit }) => (unit ? `${name} (${unit})` : name));
  // Numbers are stored as values, so that a spreadsheet can calculate with them; texts stand
  // inline, which spares a part for shared strings. Cells carry no reference, so their order alone
  // decides the column, and an empty one must still be written.
  const cell = (value: string | number) =>
    typeof value === 'number'
      ? `<c><v>${value}</v></c>`
      : `<c t="inlineStr"><is><t>${escape(value)}</t></is></c>`;
  const lines = [names, ...rows].map((row) => `<row>${row.map(cell).join('')}</row>`).join('');
  // Names of sheets are short and lack some signs.
  const sheet = escape(title.replace(/[\\/?*[\]:]/g, ' ').slice(0, 31));
  // The id `sheet1` ties the workbook to its relationship, and the path of the sheet recurs in the
  // parts and in the override. Renaming one means renaming all of them.
  return archive(
    'xl/workbook.xml',
    'spreadsheetml.sheet',
    {
      'xl/workbook.xml': `${head}<workbook xmlns="${formats}/spreadsheetml/2006/main" xmlns:r="${relations}"><sheets><sheet name="${sheet}" sheetId="1" r:id="sheet1"/></sheets></workbook>`,
      'xl/_rels/workbook.xml.rels': `${head}<Relationships xmlns="${formats}/package/2006/relationships">${relation('sheet1', 'worksheet', 'worksheets/sheet1.xml')}</Relationships>`,
      'xl/worksheets/sheet1.xml': `${head}<worksheet xmlns="${formats}/spreadsheetml/2006/main"><sheetData>${lines}</sheetData></worksheet>`,
    },
    '<Override PartName="/xl/worksheets/sheet1.xml" ContentType="application/vnd.openxmlformats-officedocument.spreadsheetml.worksheet+xml"/>',
  );
}

export function wordDocument({ title, sections }: Report): Buffer {
  /** `size` counts in half points. */
  const paragraph = (text: string, size = 22) =>
    `<w:p><w:pPr><w:spacing w:after="160"/></w:pPr><w:r><w:rPr>${size > 22 ? '<w:b/>' : ''}<w:sz w:val="${size}"/></w:rPr><w:t xml:space="preserve">${escape(text)}</w:t></w:r></w:p>`;
  // Border widths count in eighths of a point, so 4 is half a point.
  const border = ['top', 'left', 'bottom', 'right', 'insideH', 'insideV']
    .map((side) => `<w:${side} w:val="single" w:sz="4" w:color="BFBFBF"/>`)
    .join('');
  // A width of type `pct` counts in fiftieths of a percent: 5000 is the full width. Each cell
  // wraps its text in a paragraph because the format requires one there.
  const table = (rows: string[][]) =>
    `<w:tbl><w:tblPr><w:tblW w:w="5000" w:type="pct"/><w:tblBorders>${border}</w:tblBorders></w:tblPr>${rows
      .map((row) => `<w:tr>${row.map((cell) => `<w:tc>${paragraph(cell)}</w:tc>`).join('')}</w:tr>`)
      .join('')}</w:tbl>`;
  // Headings are 14 points and, being above the default of 22 half points, bold. The empty
  // paragraph after a table keeps it apart from what follows; two tables in direct succession
  // could run together.
  const body = sections.map(
    ({ heading, paragraphs, rows }) =>
      paragraph(heading, 28) +
      paragraphs.map((text) => paragraph(text)).join('') +
      (rows ? table(rows) + paragraph('') : ''),
  );
  return archive('word/document.xml', 'wordprocessingml.document', {
    'word/document.xml': `${head}<w:document xmlns:w="${formats}/wordprocessingml/2006/main"><w:body>${paragraph(title, 36)}${body.join('')}</w:body></w:document>`,
  });
}

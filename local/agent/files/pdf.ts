import type { Report } from './report';

const WIDTH = 595;
const HEIGHT = 842;
const MARGIN = 56;
const LINE = 16;
const LETTERS_PER_LINE = 92;

function wrapped(text: string): string[] {
  const lines = [''];
  for (const word of text.split(' ')) {
    const last = lines.length - 1;
    if (lines[last].length + word.length < LETTERS_PER_LINE) lines[last] += (lines[last] && ' ') + word;
    else lines.push(word);
  }
  return lines;
}

/** One page per 45 lines, in a font that every reader has; it knows Latin letters only. */
export function pdfOf({ title, sections }: Report): Buffer {
  const lines = [
    { text: title, size: 18 },
    ...sections.flatMap(({ heading, paragraphs, rows = [] }) => [
      { text: '', size: 10 },
      { text: heading, size: 13 },
      ...paragraphs.flatMap(wrapped).map((text) => ({ text, size: 10 })),
      ...rows.map((row) => ({ text: row.map((cell) => cell.padEnd(18)).join(''), size: 10 })),
    ]),
  ];
  const perPage = Math.floor((HEIGHT - 2 * MARGIN) / LINE);
  const pages = Array.from({ length: Math.ceil(lines.length / perPage) }, (_, page) =>
    lines.slice(page * perPage, (page + 1) * perPage),
  );
  const literal = (text: string) => text.replace(/[^\x20-\x7e]/g, '?').replace(/[\\()]/g, '\\$&');
  const streams = pages.map((page) =>
    page
      .map(
        ({ text, size }, index) =>
          `BT /F1 ${size} Tf ${MARGIN} ${HEIGHT - MARGIN - index * LINE} Td (${literal(text)}) Tj ET`,
      )
      .join('\n'),
  );
  const kids = pages.map((_, index) => `${4 + 2 * index} 0 R`).join(' ');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Kids [${kids}] /Count ${pages.length} >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
    ...streams.flatMap((stream, index) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${WIDTH} ${HEIGHT}] /Resources << /Font << /F1 3 0 R >> >> /Contents ${5 + 2 * index} 0 R >>`,
      `<< /Length ${stream.length} >>\nstream\n${stream}\nendstream`,
    ]),
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const index = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  return Buffer.from(
    `${file}${index}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`,
  );
}

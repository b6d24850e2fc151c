import { jsPDF } from 'jspdf';
import { drawElement } from '~/ui/capture/drawElement';
import { shrinkTables } from '~/ui/capture/shrinkTables';
import { type Line, pageBreaks } from './pageBreaks';

/** Millimetres. */
const PAGE = { width: 210, height: 297, margin: 15 };
const SCALE = 2;
const MOST_SCALE = 4;
/** A heading stays with the line that follows it. */
const NEXT_LINE_PX = 48;

function linesOf(paper: HTMLElement): Line[] {
  const { top: start } = paper.getBoundingClientRect();
  const lines: Line[] = [];
  const walker = document.createTreeWalker(paper, NodeFilter.SHOW_TEXT);
  const range = document.createRange();
  while (walker.nextNode()) {
    range.selectNodeContents(walker.currentNode);
    const more = walker.currentNode.parentElement?.closest('h1, h2, h3, h4') ? NEXT_LINE_PX : 0;
    for (const { top, bottom } of Array.from(range.getClientRects())) {
      lines.push({ top: top - start, bottom: bottom - start + more });
    }
  }
  return lines;
}

/** A PDF whose pages are pictures of the paper: no font has to hold its characters. */
export async function drawMinutesPdf(paper: HTMLElement, title: string, signal: AbortSignal): Promise<Blob> {
  const width = PAGE.width - 2 * PAGE.margin;
  const scale = Math.min(MOST_SCALE, SCALE / shrinkTables(paper));
  const pixels = paper.offsetWidth / width;
  const height = paper.offsetHeight;
  const pageHeight = Math.floor((PAGE.height - 2 * PAGE.margin) * pixels);
  const starts = pageBreaks(linesOf(paper), height, pageHeight);
  const content = paper.firstElementChild as HTMLElement;
  const pdf = new jsPDF({ compress: true });
  pdf.setProperties({ title });
  for (const [index, start] of starts.entries()) {
    const shown = (starts[index + 1] ?? height) - start;
    paper.style.height = `${shown}px`;
    content.style.marginTop = `${-start}px`;
    // Others would be packed anew, for a quarter of a second each.
    const page = await drawElement(paper, scale, 'image/jpeg');
    const picture = new Uint8Array(await page.arrayBuffer());
    // Nobody takes the file any more.
    if (signal.aborted) break;
    if (index) pdf.addPage();
    pdf.addImage(picture, 'JPEG', PAGE.margin, PAGE.margin, width, shown / pixels);
  }
  return pdf.output('blob');
}

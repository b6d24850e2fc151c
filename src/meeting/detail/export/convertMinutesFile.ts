import { xmlText } from '~/app/base/text/xmlText';
import { layMinutesPaper } from './minutesPaper';

interface MinutesFileOptions {
  markdown: string;
  fileName: string;
  format: 'docx' | 'pdf';
  title: string;
  signal: AbortSignal;
}

/** Makes a file of minutes on the phone itself. It stops early once it isn't wanted any more. */
export async function convertMinutesFile({
  markdown,
  fileName,
  format,
  title: heading,
  signal,
}: MinutesFileOptions): Promise<{ blob: Blob; fileName: string }> {
  const title = xmlText(heading);
  const paper = await layMinutesPaper(title, xmlText(markdown));
  try {
    if (format === 'pdf') {
      const { drawMinutesPdf } = await import('./minutesPdf');
      return { blob: await drawMinutesPdf(paper.element, title, signal), fileName };
    }
    const { writeMinutesWord } = await import('./minutesWord');
    return { blob: await writeMinutesWord(paper.element, title), fileName };
  } finally {
    paper.remove();
  }
}

import { CITATION_PATTERN } from '~/app/base/conversation/answerPatterns';

/** The beginning of a marker that is still arriving. */
const OPEN_MARKER = /【(?:\d+(?:\([^【】]*\)?)?)?$/;

/** A link that may still go on, or the first of two asterisks. */
const OPEN_LINK = /!?\[[^[\]\n]*(?:\](?:\([^()\s]*)?)?$|\*$/;

/** In characters: a mark without a counterpart is text. */
const LONGEST_WAIT = 80;

/** Where half a link, or half of some bold words or code, begins in a line that is still being written. */
function startOfHalf(line: string): number {
  const starts = ['**', '`'].map((mark) => (line.split(mark).length % 2 ? -1 : line.lastIndexOf(mark)));
  const waiting = [...starts, line.search(OPEN_LINK)].filter(
    (start) => start >= 0 && line.length - start < LONGEST_WAIT,
  );
  return Math.min(line.length, ...waiting);
}

/**
 * A growing text as it is shown: without citation markers, and without the raw marks of what is only half there. Reads
 * only what is new each time.
 */
export function runningText(): (text: string) => string {
  let previous = '';
  let read = 0;
  let shown = '';
  return (text) => {
    if (!text.startsWith(previous)) {
      read = 0;
      shown = '';
    }
    previous = text;
    const fresh = text.slice(read);
    const complete = fresh.slice(0, OPEN_MARKER.exec(fresh)?.index);
    read += complete.length;
    shown += complete.replace(CITATION_PATTERN, '');
    const line = shown.lastIndexOf('\n') + 1;
    return shown.slice(0, line + startOfHalf(shown.slice(line)));
  };
}

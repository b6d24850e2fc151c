import { CITATION_PATTERN } from '~/app/base/answerPatterns';

/** The beginning of a marker that is still arriving. */
const OPEN_MARKER = /【(?:\d+(?:\([^【】]*\)?)?)?$/;

/** Leaves the citation markers out of a text that grows, reading only what is new each time. */
export function markerFilter(): (text: string) => string {
  let read = '';
  let shown = '';
  return (text) => {
    if (!text.startsWith(read)) read = shown = '';
    const fresh = text.slice(read.length);
    const complete = fresh.slice(0, OPEN_MARKER.exec(fresh)?.index);
    read += complete;
    shown += complete.replace(CITATION_PATTERN, '');
    return shown;
  };
}

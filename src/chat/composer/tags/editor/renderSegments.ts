import type { TagSegment } from '~/chat/tags/codec/TagSegment';
import { CARET_SPACE, createChip } from './chips';

/** The editor's content for a question: chips for its tags, everything else as it stands. */
export function renderSegments(segments: TagSegment[]): DocumentFragment {
  const content = document.createDocumentFragment();
  const addBreak = () => content.append(document.createElement('br'));
  for (const segment of segments) {
    if (segment.type === 'tag') {
      if (!content.lastChild?.textContent?.endsWith(CARET_SPACE)) content.append(CARET_SPACE);
      content.append(createChip(segment.tag), CARET_SPACE);
      continue;
    }
    segment.content.split('\n').forEach((line, index) => {
      if (index) addBreak();
      if (line) content.append(line);
    });
  }
  // An empty last line needs something that holds it open.
  if (content.lastChild?.nodeName === 'BR') addBreak();
  return content;
}

import { stripHtmlTags } from '~/app/base/text/stripHtmlTags';
import { resolveSourceLink } from '../sources/resolveSourceLink';
import { translate } from '~/i18n/translate';
import type { Evidence, TracedSpan } from './citationApi';
import './HighlightCitation.css';

/** How much of a source is shown on each side of a passage. */
const CONTEXT = 50;

const toPosition = (value: unknown) => Math.max(0, Number(value) || 0);

interface TracedPassageProps {
  span: TracedSpan;
  source?: Evidence;
}

function TracedPassage({ span, source = {} }: TracedPassageProps) {
  const content = source.content || source.ref?.content || '';
  const title = stripHtmlTags(source.text || source.ref?.title) || translate('citation_highlight_untitled');
  const [start, end] = [toPosition(span.start), toPosition(span.end)];
  return (
    <li className="orvex-highlight-citation-item">
      <button
        type="button"
        className="orvex-highlight-citation-item-title"
        onClick={() => resolveSourceLink(source)}
      >
        {title}
      </button>
      {content && (
        <p className="orvex-highlight-citation-item-content">
          {content.slice(Math.max(0, start - CONTEXT), start)}
          <span className="orvex-highlight-citation-hl">{content.slice(start, end)}</span>
          {content.slice(end, end + CONTEXT)}
        </p>
      )}
    </li>
  );
}

interface TracedPassagesProps {
  traced: TracedSpan[];
  /** The spans name them by position. */
  sources: Evidence[];
}

/** The passages of the sources on which a selected text rests. */
export const TracedPassages = ({ traced, sources }: TracedPassagesProps) =>
  traced.length > 0 ? (
    <ul>
      {traced.map((span, index) => (
        <TracedPassage key={index} span={span} source={sources[Number(span.index)]} />
      ))}
    </ul>
  ) : (
    <p className="orvex-highlight-citation-status" role="status">
      {translate('citation_highlight_not_found')}
    </p>
  );

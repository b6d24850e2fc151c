import { expertSendName } from '~/chat/tags/codec/expertTags';
import { parseTagSegments } from '~/chat/tags/codec/parseTagSegments';
import { stockFromTag } from '~/chat/tags/codec/stockTags';
import type { TagRecord } from '~/chat/tags/codec/TagSegment';
import './TaggedText.css';

interface TaggedTextProps {
  text: string;
  /** By the names that mentions send. */
  memberNames: ReadonlyMap<string, string>;
}

function tagLabel(tag: TagRecord, memberNames: TaggedTextProps['memberNames']): string {
  const sendName = expertSendName(tag);
  if (tag.type === 'expert') return `@${memberNames.get(sendName) ?? sendName}`;
  if (tag.type !== 'stock') return tag.label;
  const { name, code } = stockFromTag(tag);
  return name && code && name !== code ? `${name}（${code}）` : name || code;
}

/** What the user wrote, with the names of experts, skills and securities as chips. */
export const TaggedText = ({ text, memberNames }: TaggedTextProps) =>
  parseTagSegments(text, { includeExperts: true }).map((segment, index) =>
    segment.type === 'text' ? (
      segment.content
    ) : (
      <span key={index} className={`orvex-work-tag is-${segment.tag.type}`}>
        {tagLabel(segment.tag, memberNames)}
      </span>
    ),
  );

import type { TaggedExpert, TagRecord, TagSegment } from './TagSegment';
import { tagTextOf } from './tagTexts';

export function expertTagSegment(expert: TaggedExpert): TagSegment {
  const { id, agent_id: agentId, canonicalName, sendName, name } = expert;
  return {
    type: 'tag',
    tag: {
      id: tagTextOf(id || agentId || canonicalName || sendName),
      type: 'expert',
      label: name || sendName || '',
      payload: expert,
    },
  };
}

/** The name by which a question addresses the expert. */
export const expertSendName = ({ payload, sendName, label, id }: Partial<TagRecord>): string =>
  tagTextOf(payload?.sendName || sendName || label || id);

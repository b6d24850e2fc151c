import type { TaggedSkill } from '../SkillTag';
import type { TaggedStock } from '../StockTag';

export interface TaggedExpert {
  id?: string;
  agent_id?: string | number;
  canonicalName?: string;
  /** By which a question addresses the expert. */
  sendName?: string;
  name?: string;
  icon?: string;
}

/** What a chip among the words of a question stands for. */
export interface TagRecord {
  id: string;
  /** "skill", "stock" (any security) or "expert"; tags of other types are written by their label. */
  type: string;
  /** The text on the chip. */
  label: string;
  payload?: TaggedSkill & TaggedStock & TaggedExpert;
  /** Skills that are known by their name alone carry it here. */
  skillId?: string;
  nameCn?: string;
  nameEn?: string;
  description?: string;
  sendName?: string;
}

/** A piece of what stands in the message box. */
export type TagSegment = { type: 'text'; content: string } | { type: 'tag'; tag: TagRecord };

export const textSegment = (content = ''): TagSegment => ({ type: 'text', content });

import type { TagRecord } from '~/chat/tags/codec/TagSegment';

export interface TagCandidate {
  id: string;
  label: string;
  description?: string;
  /** What the chip will stand for. */
  payload?: TagRecord['payload'];
}

export type TagOptions = (TagCandidate | { options: TagCandidate[] })[];

/** Characters that offer candidates for a chip while the user types on behind them. */
export interface TagTrigger {
  trigger: string;
  type: 'skill' | 'stock' | 'expert';
  /** Heading of the list. */
  menuTitle?: string;
  options: (query: string) => TagOptions | Promise<TagOptions>;
}

import { recordsOf, textOf } from '~/app/base/records/read';
import type { ConversationInfo } from '~/chat/engine/store/A2AState';

/** A row of the drawer: a conversation, or one of the people to talk to. */
export interface SessionListItem extends ConversationInfo {
  /** These four belong to people. */
  relationshipId?: number | string;
  digitalHumanId?: number | string;
  /** The name that the person goes by; `title` may be one that the user gave. */
  originalName?: string;
  remarkName?: string;
}

export const readSessions = (rows?: readonly (ConversationInfo | null)[]): SessionListItem[] =>
  recordsOf(rows).map((row) => ({ ...row, title: textOf(row.title) }));

export const sessionKey = ({ contextId, id }: SessionListItem) => contextId || id;

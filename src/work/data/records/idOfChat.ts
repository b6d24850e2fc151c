import type { GroupChat } from './WorkRecords';

/** Ledgers and the navigation name the same chat by different members. */
export const idOfChat = ({ group_chat_id, id }: GroupChat): string => group_chat_id || id || '';

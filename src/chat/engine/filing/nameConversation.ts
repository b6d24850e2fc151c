import { renameChat, summarizeTopic } from '../services/chatDataApi';
import { conversationChanges } from './conversationChanges';

interface FirstRound {
  contextId: string;
  question: string;
  answer: string;
}

interface NamingOptions {
  /** Stands before what is logged. */
  tag: string;
  isWanted: () => boolean;
  /** Of the conversation's record, asked for once the name is there: the record may come later than the answer. */
  readRecordId: () => number | string | undefined;
}

/** The first answer gives the conversation its name; an empty text when it gives none. */
export async function nameConversation(
  { contextId, ...round }: FirstRound,
  { tag, isWanted, readRecordId }: NamingOptions,
): Promise<string> {
  if (!round.answer) return '';
  try {
    const { data } = await summarizeTopic({ ...round, contextId });
    const title = data.title.trim();
    // An empty title would erase the name that the conversation has, any other the one that its user gave.
    if (!title || !isWanted() || conversationChanges.has(contextId, 'renamed')) return '';
    const id = readRecordId();
    if (id) await renameChat({ id, title, contextId });
    else console.warn(`${tag} skip updateTitle because the record's id is missing`, { contextId });
    return title;
  } catch (error) {
    console.error(`${tag} titleGenerate failed:`, error);
    return '';
  }
}

import type { A2AState } from '../store/A2AState';
import { a2aActions } from '../store/a2aSlice';
import { renameChat, summarizeTopic } from '../services/chatDataApi';
import type { ConversationStore } from '../store/ConversationStore';
import { getLastComponentProps, type UIState } from '../protocol/UIState';

function answerText(state: UIState): string {
  const { text } = getLastComponentProps(state, 'A2A.Markdown');
  return Array.isArray(text) ? text.join('') : String(text ?? '');
}

/** The first answer gives the conversation its name. */
export async function nameConversation(
  store: ConversationStore,
  question: string,
  answer: UIState,
  isWanted: () => boolean,
): Promise<void> {
  const read = (): A2AState => store.getState().a2a;
  const { contextId } = read();
  const text = answerText(answer);
  if (!text) return;
  try {
    const { data } = await summarizeTopic({ question, answer: text, contextId });
    const title = data.title.trim();
    // An empty title would erase the name that the conversation has.
    if (!title || !isWanted()) return;
    const { id } = read().contextInfo;
    if (id) await renameChat({ id, title, contextId });
    else console.warn('[ChatListItem] skip updateTitle because contextInfo.id is missing');
    if (isWanted()) store.dispatch(a2aActions.setContextSummary({ contextId, summary: title }));
  } catch (error) {
    console.error('[ChatListItem] titleGenerate failed:', error);
  }
}

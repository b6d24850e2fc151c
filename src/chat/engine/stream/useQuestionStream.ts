/*
 * Ties one stream object to a mounted component: it is fed with the current question, connected in
 * an effect, and read through its subscription.
 */
import { useEffect, useState, useSyncExternalStore } from 'react';
import { useStore } from 'react-redux';
import type { ConversationState, ConversationStore } from '../store/ConversationStore';
import type { QAItem } from '../conversation/QAItem';
import type { StreamView } from './Question';
import { QuestionStream, type StreamOptions } from './QuestionStream';

/** The answer of a question as long as the question is on the screen. */
export function useQuestionStream(
  item: QAItem,
  options: StreamOptions,
): { view: StreamView; stream: QuestionStream } {
  const store: ConversationStore = useStore<ConversationState>();
  // Made once per mount: a later item reaches it through setItem, but later options are not taken
  // over.
  const [stream] = useState(() => new QuestionStream(store, item, options));
  useEffect(() => stream.setItem(item), [stream, item]);
  useEffect(() => stream.connect(), [stream]);
  const view = useSyncExternalStore(stream.subscribe, stream.getView);
  return { view, stream };
}

/*
 * Adapts the rounds of an embedded conversation to the shared header and dock for sharing. Both
 * memoize what they derive, so the lists keep their identity until qas changes.
 */
import { type RefObject, useMemo } from 'react';
import { questionWords } from '~/chat/engine/conversation/questionWords';
import { ShareDock } from '~/chat/share/ShareDock';
import { ShareHeader } from '~/chat/share/ShareHeader';
import type { AssetsChatItem } from './conversation/AssetsChatItem';

/** Above the rounds while they are chosen. */
export function EmbeddedShareHeader({ qas }: { qas: readonly AssetsChatItem[] }) {
  // Leaves out rounds without a task id and those still streaming, so an unfinished answer isn't
  // among the ids handed to the header.
  const taskIds = useMemo(
    () => qas.filter(({ taskId, streaming }) => taskId && !streaming).map(({ taskId }) => taskId),
    [qas],
  );
  return <ShareHeader taskIds={taskIds} />;
}

interface EmbeddedShareDockProps {
  listRef: RefObject<HTMLElement | null>;
  qas: readonly AssetsChatItem[];
  contextId: string;
}

/** In place of the message box. */
export function EmbeddedShareDock({ listRef, qas, contextId }: EmbeddedShareDockProps) {
  // Keeps every round, including streaming ones.
  const rounds = useMemo(
    () => qas.map(({ taskId, question, words = questionWords(question) }) => ({ taskId, question: words })),
    [qas],
  );
  return <ShareDock listRef={listRef} conversationQa={rounds} conversationContextId={contextId} />;
}

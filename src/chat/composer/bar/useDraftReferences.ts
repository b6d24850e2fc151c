import { useState } from 'react';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { appStore } from '~/chat/engine/store/store';
import type { AssetReference } from '~/chat/engine/conversation/assetReferences';

interface DraftReferenceState {
  contextId: string;
  references: readonly AssetReference[];
}

const NONE: readonly AssetReference[] = [];

/** Data that goes along with the next question of the present conversation, and of no other. */
export function useDraftReferences(kept: readonly AssetReference[]) {
  const contextId = useSelector(({ a2a }: ConversationState) => a2a.contextId);
  const [state, setState] = useState<DraftReferenceState>({ contextId, references: kept });
  if (state.contextId !== contextId) setState({ contextId, references: NONE });
  return {
    references: state.contextId === contextId ? state.references : NONE,
    setReferences: (references: readonly AssetReference[]) =>
      setState({ contextId: appStore.getState().a2a.contextId, references }),
    /** They went with a question; the user may have put others there meanwhile. */
    clearSent: (sent: readonly AssetReference[]) =>
      setState((current) => (current.references === sent ? { ...current, references: NONE } : current)),
  };
}

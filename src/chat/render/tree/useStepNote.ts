import { useDispatch, useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { a2aActions } from '~/chat/engine/store/a2aSlice';

/** The panel with a step's full result. The chat has one place for it, so that opening one closes the other. */
export function useStepNote({ itemNoteId }: { itemNoteId: string }) {
  const dispatch = useDispatch();
  const visible = useSelector(({ a2a }: ConversationState) => a2a.artifactsObj.noteId === itemNoteId);
  return {
    visible,
    show: () => dispatch(a2aActions.setArtifactsObj({ isShow: true, noteId: itemNoteId })),
    hide: () => dispatch(a2aActions.setArtifactsObj({ isShow: false, noteId: '' })),
  };
}

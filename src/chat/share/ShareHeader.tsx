import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { useLayer } from '~/ui/layer/useLayer';
import { endSharing } from './endSharing';
import { ShareSelectionHeader } from './ShareSelectionHeader';

interface ShareHeaderProps {
  /** Of the rounds that can be shared. */
  taskIds: readonly string[];
}

/** The head of a conversation while its rounds are chosen. */
export function ShareHeader({ taskIds }: ShareHeaderProps) {
  const chosen = useSelector(({ a2a }: ConversationState) => a2a.shareQAIdList);
  useLayer(endSharing);
  return (
    <ShareSelectionHeader
      selected={taskIds.filter((id) => chosen.includes(id)).length}
      total={taskIds.length}
      onSelectAll={(isAll) => appStore.dispatch(a2aActions.upDataShareIdList(isAll ? [...taskIds] : []))}
      onCancel={endSharing}
    />
  );
}

/*
 * Lets the user choose rounds to share and shows how many of the shareable ones are selected. The
 * selection lives in the store; both counts are derived from it and the rounds.
 */
import { useSelector } from 'react-redux';
import type { A2AState } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { endSharing } from '~/chat/history/share/endSharing';
import { ShareSelectionHeader } from '~/chat/history/share/ShareSelectionHeader';
import { useLayer } from '~/ui/layer/useLayer';

type WithConversation = { a2a: A2AState };

/** A round can be shared once its answer is there. */
const shareableRounds = ({ qaList, chatLoading }: A2AState): string[] => {
  const answered = chatLoading ? qaList.slice(0, -1) : qaList;
  return [...new Set(answered.filter(({ taskId, init }) => taskId && init).map(({ taskId }) => taskId))];
};

export function ShareHeader() {
  // Select-all reads the state at the moment of the tap, so it takes in rounds answered since the
  // last render.
  const { dispatch, getState } = appStore;
  // The selectors return numbers, since a freshly built array would differ at each store change
  // and render again.
  const total = useSelector(({ a2a }: WithConversation) => shareableRounds(a2a).length);
  const selected = useSelector(
    ({ a2a }: WithConversation) => shareableRounds(a2a).filter((id) => a2a.shareQAIdList.includes(id)).length,
  );
  useLayer(endSharing);
  return (
    <ShareSelectionHeader
      selected={selected}
      total={total}
      onSelectAll={(isAll) =>
        dispatch(a2aActions.upDataShareIdList(isAll ? shareableRounds(getState().a2a) : []))
      }
      onCancel={endSharing}
    />
  );
}

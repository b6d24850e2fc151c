/*
 * Puts a checkbox beside a question while the user picks rounds to share. The choice lives in the
 * store as a list of task ids: the box reads its own state from there, and a tap only dispatches
 * its taskId, so nothing is kept locally.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { useShareAllowed } from '~/chat/engine/item/answerContexts';
import './ShareSelectCheckbox.css';

interface ShareSelectCheckboxProps {
  taskId: string;
  itemIsloading?: boolean;
}

/** Takes a question with its answer into what is being shared. */
export function ShareSelectCheckbox({ taskId, itemIsloading = false }: ShareSelectCheckboxProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const isAllowed = useShareAllowed();
  const isSharing = useSelector(({ a2a }: ConversationState) => a2a.isShareFlag);
  const isChecked = useSelector(({ a2a }: ConversationState) => a2a.shareQAIdList.includes(taskId));
  // All hooks stand above this return, because React needs the same hooks in the same order
  // whether or not the box is shown.
  if (!isAllowed || !isSharing || itemIsloading) return null;
  return (
    <button
      type="button"
      role="checkbox"
      aria-checked={isChecked}
      aria-label={t('share.selectRound')}
      className="orvex-question-share-select"
      onClick={() => dispatch(a2aActions.upDataShareIdList(taskId))}
    >
      <svg viewBox="0 0 20 20" aria-hidden="true" focusable="false">
        <circle cx="10" cy="10" r="9" />
        {isChecked && <path d="m6 10.3 2.8 2.7L14 7.5" />}
      </svg>
    </button>
  );
}

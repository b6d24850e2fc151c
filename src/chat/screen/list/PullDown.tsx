import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import './PullDown.css';
import { type PullState, usePullDown } from './usePullDown';

const TEXTS: Record<Exclude<PullState, 'idle'>, string> = {
  pulling: 'pullToRefresh',
  enough: 'releaseRefresh',
  refreshing: 'refreshing',
  complete: 'complete',
};

interface PullDownProps {
  containerRef: RefObject<HTMLElement | null>;
  /** Puts earlier rounds in front of the others; false when there were none. */
  loadEarlier: () => Promise<boolean>;
}

/** Drawing the list down brings earlier rounds. */
export function PullDown({ containerRef, loadEarlier }: PullDownProps) {
  const { t } = useTranslation();
  const state = usePullDown(containerRef, loadEarlier);
  const isBusy = useSelector(({ a2a }: ConversationState) => a2a.chatLoading);
  if (state === 'idle' || isBusy) return null;
  return (
    <div className="chat-list-pull" role="status">
      <span>{t(TEXTS[state])}</span>
    </div>
  );
}

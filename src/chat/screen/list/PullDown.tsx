import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import './PullDown.css';
import { loadEarlierTasks } from './loadEarlierTasks';
import { type PullState, usePullDown } from './usePullDown';

const TEXTS: Record<Exclude<PullState, 'idle'>, string> = {
  pulling: 'pullToRefresh',
  enough: 'releaseRefresh',
  refreshing: 'refreshing',
  complete: 'complete',
};

/** Drawing the list down brings earlier rounds. */
export function PullDown({ containerRef }: { containerRef: RefObject<HTMLElement | null> }) {
  const { t } = useTranslation();
  const state = usePullDown(containerRef, loadEarlierTasks);
  if (state === 'idle') return null;
  return (
    <div className="chat-list-pull" role="status">
      <span>{t(TEXTS[state])}</span>
    </div>
  );
}

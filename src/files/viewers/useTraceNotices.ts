import { glide } from '~/app/base/glide';
import { type RefObject, useEffect, useRef, useState } from 'react';
import type { useFileCitation } from '~/chat/render/text/tracing/useFileCitation';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';

/** Drawn for a passage whose sources are known. */
const TRACED_PASSAGE = '.traceability-box';
/** The markers come with the text, which is drawn anew. */
const MARKER_WAIT_MS = 5000;

/** How to read the markers is told once per phone. */
const GUIDE_KEY = 'orvex-trace-guide-seen';

function takeGuide(): boolean {
  try {
    const isNew = !localStorage.getItem(GUIDE_KEY);
    localStorage.setItem(GUIDE_KEY, '1');
    return isNew;
  } catch {
    return false;
  }
}

function scrollToTrace(container: HTMLElement, onShown: () => void): void {
  const scroll = () => {
    const passage = container.querySelector(TRACED_PASSAGE);
    passage?.scrollIntoView({ behavior: glide(), block: 'center' });
    if (passage) onShown();
    return !!passage;
  };
  if (scroll()) return;
  const watch = new MutationObserver(() => scroll() && watch.disconnect());
  watch.observe(container, { childList: true, subtree: true });
  setTimeout(() => watch.disconnect(), MARKER_WAIT_MS);
}

/**
 * Tells the reader how the trace that they started goes on, and takes them to its first passage. Call `expectTrace`
 * when they start one; a trace found on opening is shown without a word. `guide` asks for the hint on its markers.
 */
export function useTraceNotices(
  { status, isStarting, zoltCites, failMessage }: ReturnType<typeof useFileCitation>,
  container: RefObject<HTMLElement | null>,
): { expectTrace: () => void; guide?: { close: () => void } } {
  const [hasGuide, setHasGuide] = useState(false);
  const progress = useRef<'unwatched' | 'expected' | 'announced'>('unwatched');
  const count = zoltCites.length;

  useEffect(() => {
    if (progress.current === 'unwatched' || isStarting) return;
    const show = (content: string, icon?: 'success' | 'fail') =>
      void showToast(content, { icon, duration: 2000 });
    if (status === 'pending' || status === 'running') {
      if (progress.current === 'expected') show(translate('citation_fulltext_pending'));
      progress.current = 'announced';
      return;
    }
    progress.current = 'unwatched';
    if (status !== 'done') show(failMessage || translate('citation_fulltext_failed'), 'fail');
    else if (!count) show(translate('citation_fulltext_not_found'));
    else {
      show(translate('citation_fulltext_success'), 'success');
      if (container.current) scrollToTrace(container.current, () => setHasGuide(takeGuide()));
    }
  }, [status, isStarting, count, failMessage, container]);

  return {
    expectTrace: () => {
      progress.current = 'expected';
    },
    guide: hasGuide ? { close: () => setHasGuide(false) } : undefined,
  };
}

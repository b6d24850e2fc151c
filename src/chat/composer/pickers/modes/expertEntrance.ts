import { trackChatAction, trackChatActionIfEnabled, trackEvent } from '~/app/host/tracking/trackingAdapter';
import { type ComposerBounds, refuseExpertsWithFiles } from './applySelection';

interface ExpertEntrance extends ComposerBounds {
  hasFile: boolean;
  /** Another page's composer, on the host's own home: its openings are always counted. */
  isDigitalHome?: boolean;
}

/** Whether the list of experts may open; says why not when a file is in the way. */
export function mayOpenExperts({
  globalLoading,
  lockedExpertLabel,
  hasFile,
  isDigitalHome,
}: ExpertEntrance): boolean {
  if (globalLoading || lockedExpertLabel) return false;
  if (hasFile) {
    refuseExpertsWithFiles();
    return false;
  }
  if (isDigitalHome) trackChatAction('expertMode');
  else trackChatActionIfEnabled('expertMode');
  trackEvent('expert.team.enter');
  return true;
}

/** The chat page takes the list away when it turns to something else. Returns its undo. */
export function watchExpertsClosing(onClose: () => void): () => void {
  window.addEventListener('orvex-close-skill-popover', onClose);
  return () => window.removeEventListener('orvex-close-skill-popover', onClose);
}

import { recordOf } from '~/app/base/records/read';

const KEY = 'orvex:meeting-video-restore';
const LIFETIME_MS = 120_000;

/**
 * Where a film was when the phone took its page away and opened it again: it leaves a note for that, which serves once.
 * The note of another page stays for it.
 */
export function takeRestoredPlace(): number | undefined {
  try {
    const text = sessionStorage.getItem(KEY);
    if (!text) return undefined;
    let note: unknown;
    try {
      note = JSON.parse(text);
    } catch {
      note = undefined;
    }
    const { at, href, currentTime } = recordOf(note);
    const isOld = !(Date.now() - Number(at) <= LIFETIME_MS);
    const isOurs = href === window.location.href;
    if (isOld || isOurs) sessionStorage.removeItem(KEY);
    const seconds = Number(currentTime);
    return isOurs && !isOld && Number.isFinite(seconds) && seconds > 0 ? seconds : undefined;
  } catch {
    // Some web views have no storage for the page.
    return undefined;
  }
}

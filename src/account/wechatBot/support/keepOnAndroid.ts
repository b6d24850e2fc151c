import { newStamp } from '~/app/base/records/newStamp';
import { recordOf } from '~/app/base/records/read';
import { tellHost } from '~/app/host/zlobject';

export type KeptOutcome = 'saved' | 'failed' | 'canceled';

const ANSWER = 'orvex:duzediv-support-qr-save';
const OUTCOMES: unknown[] = ['saved', 'failed', 'canceled'] satisfies KeptOutcome[];
/** The phone may first ask for a permission. */
const LONGEST_MS = 300_000;

/** Android phones keep this picture by a member of its own, and tell by an event how that went. Returns its end. */
export function keepOnAndroid(picture: string, tell: (outcome: KeptOutcome) => void): () => void {
  const requestId = `supportqr_${newStamp('_')}`;
  const listen = (event: Event) => {
    const { requestId: answered, status } = recordOf((event as CustomEvent<unknown>).detail);
    if (answered === requestId && OUTCOMES.includes(status)) finish(status as KeptOutcome);
  };
  const timer = setTimeout(() => finish('failed'), LONGEST_MS);
  const stop = () => {
    clearTimeout(timer);
    window.removeEventListener(ANSWER, listen);
  };
  function finish(outcome: KeptOutcome): void {
    stop();
    tell(outcome);
  }
  window.addEventListener(ANSWER, listen);
  if (!tellHost('saveDuzedivSupportQr', requestId, picture)) finish('failed');
  return stop;
}

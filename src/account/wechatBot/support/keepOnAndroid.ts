import { newStamp } from '~/app/base/records/newStamp';
import { recordOf } from '~/app/base/records/read';
import { tellHost } from '~/app/host/zlobject';

const ANSWER = 'orvex:duzediv-support-qr-save';
/** The phone may first ask for a permission. */
const LONGEST_MS = 300_000;

/**
 * Android phones keep this picture by a member of its own, and tell by an event how that went. False when their user has
 * thought better of it.
 */
export function keepOnAndroid(picture: string): Promise<boolean> {
  const requestId = `supportqr_${newStamp('_')}`;
  return new Promise((resolve, reject) => {
    const stop = () => {
      clearTimeout(timer);
      window.removeEventListener(ANSWER, listen);
    };
    const fail = () => {
      stop();
      reject(new Error('The phone has not kept the picture'));
    };
    const listen = (event: Event) => {
      const { requestId: answered, status } = recordOf((event as CustomEvent<unknown>).detail);
      if (answered !== requestId) return;
      if (status === 'failed') fail();
      if (status !== 'saved' && status !== 'canceled') return;
      stop();
      resolve(status === 'saved');
    };
    const timer = setTimeout(fail, LONGEST_MS);
    window.addEventListener(ANSWER, listen);
    if (!tellHost('saveDuzedivSupportQr', requestId, picture)) fail();
  });
}

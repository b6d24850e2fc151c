import { handPictureToHost } from '~/app/host/handPictureToHost';
import { saveAs } from '~/app/host/saveAs';

/** Phones answer once they have it, and never when they may not keep it. */
const ANSWER_LIMIT_MS = 30_000;

/**
 * Keeps a picture on the phone: true once it says that it has it. Where no phone takes it, it is downloaded: false. Fails
 * when the phone refuses it, or stays silent.
 */
export function keepPicture(url: string, fileName: string): Promise<boolean> {
  return new Promise((resolve, reject) => {
    const earlier = window.orvexsharePicture;
    const end = (settle: () => void) => {
      clearTimeout(timer);
      if (window.orvexsharePicture === hear) window.orvexsharePicture = earlier;
      settle();
    };
    const hear = () => end(() => resolve(true));
    const fail = () => end(() => reject(new Error('The phone has not kept the picture')));
    const timer = setTimeout(fail, ANSWER_LIMIT_MS);
    window.orvexsharePicture = hear;
    const taker = handPictureToHost(url);
    if (taker === 'refused') fail();
    if (taker !== 'fallback') return;
    saveAs(url, fileName);
    end(() => resolve(false));
  });
}

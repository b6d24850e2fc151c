import { handPictureToHost } from '~/app/host/handPictureToHost';
import { saveAs } from '~/app/host/saveAs';

/** Phones answer once they have it, and never when they may not keep it. */
const ANSWER_LIMIT_MS = 30_000;

/**
 * Keeps a picture on the phone: true once it says that it has it. Where no phone takes it, it is downloaded: false. Fails
 * when the phone stays silent.
 */
export function keepPicture(url: string, fileName: string): Promise<boolean> {
  return new Promise((resolve, reject) => {
    const earlier = window.orvexsharePicture;
    const release = () => {
      clearTimeout(timer);
      if (window.orvexsharePicture === hear) window.orvexsharePicture = earlier;
    };
    const hear = () => {
      release();
      resolve(true);
    };
    const timer = setTimeout(() => {
      release();
      reject(new Error('The phone has not said that it keeps the picture'));
    }, ANSWER_LIMIT_MS);
    window.orvexsharePicture = hear;
    if (handPictureToHost(url) !== 'fallback') return;
    release();
    saveAs(url, fileName);
    resolve(false);
  });
}

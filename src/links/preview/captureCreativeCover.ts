import { newId } from '~/app/base/records/dataHelpers';
import { recordOf } from '~/app/base/records/read';
import { addFrameScript } from '~/ui/html/addFrameScript';
import { layOutFrame } from '~/ui/html/HtmlFrame';
import { loadPicture } from '~/ui/pictures/loadPicture';
import { isAllowedCreativePreviewUrl } from '../creativePreviewUrl';
import { COVER_MESSAGE, coverSnapshotScript } from './coverSnapshotScript';
import { COVER_HEIGHT, COVER_MAX_BYTES, COVER_WIDTH } from './exportCanvasJpeg';
import { loadCreative } from './loadCreative';

const TIME_LIMIT_MS = 15_000;
const MAX_CHARACTERS = 140_000;

/**
 * As large as the cover, but nobody sees or touches it. All of it lies within the screen, on top and not quite
 * transparent: browsers let a page rest, and pages keep back parts of themselves, where nobody could see them.
 */
const UNSEEN = `position:fixed;top:0;left:0;z-index:2000;width:${COVER_WIDTH}px;height:${COVER_HEIGHT}px;border:0;opacity:0.01;pointer-events:none;transform:scale(0.3);transform-origin:0 0`;

/** Shows the creative where nobody sees it, and gives what it answers. */
function askFrame(html: string, requestId: string, signal: AbortSignal): Promise<Record<string, unknown>> {
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-scripts');
  frame.setAttribute('aria-hidden', 'true');
  frame.referrerPolicy = 'no-referrer';
  frame.style.cssText = UNSEEN;
  let hear: (event: MessageEvent) => void;
  const answer = new Promise<Record<string, unknown>>((resolve, reject) => {
    hear = ({ source, origin, data }) => {
      const message = recordOf(data);
      const isOurs = source === frame.contentWindow && origin === 'null';
      if (isOurs && message.type === COVER_MESSAGE && message.requestId === requestId) resolve(message);
    };
    window.addEventListener('message', hear);
    signal.addEventListener('abort', reject);
    frame.srcdoc = html;
    document.body.append(frame);
    layOutFrame(frame);
  });
  return answer.finally(() => {
    window.removeEventListener('message', hear);
    frame.remove();
  });
}

/** The creative's own scripts could have answered, too. */
async function isCover({ ok, width, height, data }: Record<string, unknown>): Promise<boolean> {
  const isRightSize = (one: unknown, other: unknown) => one === COVER_WIDTH && other === COVER_HEIGHT;
  if (ok !== true || !isRightSize(width, height)) return false;
  if (typeof data !== 'string' || data.length > MAX_CHARACTERS) return false;
  const encoded = /^data:image\/jpeg;base64,([A-Za-z0-9+/]+={0,2})$/.exec(data)?.[1] ?? '';
  const bytes = atob(encoded);
  if (bytes.length > COVER_MAX_BYTES || !/^\xff\xd8[^]*\xff\xd9$/.test(bytes)) return false;
  const { naturalWidth, naturalHeight } = await loadPicture(data);
  return isRightSize(naturalWidth, naturalHeight);
}

/** A picture of the creative itself, as a JPEG for the card that a customer gets; null where none can be taken. */
export async function captureCreativeCover({
  url,
  format,
}: {
  url: string;
  format: string;
}): Promise<string | null> {
  if (format.toUpperCase() !== 'HTML' || !isAllowedCreativePreviewUrl(url)) return null;
  const requestId = newId();
  const request = new AbortController();
  const timer = setTimeout(() => request.abort(), TIME_LIMIT_MS);
  try {
    const { html, isStill } = await loadCreative(url, request.signal, (page) =>
      addFrameScript(
        page,
        coverSnapshotScript,
        COVER_MESSAGE,
        requestId,
        window.location.origin,
        COVER_WIDTH,
        COVER_HEIGHT,
        COVER_MAX_BYTES,
      ),
    );
    if (isStill) return null;
    const answer = await askFrame(html, requestId, request.signal);
    return (await isCover(answer)) ? String(answer.data) : null;
  } catch {
    return null;
  } finally {
    clearTimeout(timer);
  }
}

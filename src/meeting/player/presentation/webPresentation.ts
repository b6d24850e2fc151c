// iOS had these first, under names and with members of its own.

interface ElementWithPrefix extends HTMLElement {
  webkitRequestFullscreen?: () => void;
}

interface VideoWithPrefix extends HTMLVideoElement {
  webkitSupportsFullscreen?: boolean;
  webkitDisplayingFullscreen?: boolean;
  webkitEnterFullscreen?: () => void;
  webkitPresentationMode?: string;
  webkitSupportsPresentationMode?: (mode: string) => boolean;
  webkitSetPresentationMode?: (mode: string) => void;
}

interface DocumentWithPrefix extends Document {
  webkitFullscreenElement?: Element | null;
  webkitExitFullscreen?: () => void;
}

const PICTURE = 'picture-in-picture';
const page = () => document as DocumentWithPrefix;
const fullscreenElement = () => page().fullscreenElement ?? page().webkitFullscreenElement;

const hasOwnPicture = (video: VideoWithPrefix) => !!video.webkitSupportsPresentationMode?.(PICTURE);
const hasPicture = (video: HTMLVideoElement) =>
  !!document.pictureInPictureEnabled && typeof video.requestPictureInPicture === 'function';

export interface WebPresentation {
  hasFullscreen: boolean;
  hasPictureInPicture: boolean;
  isFullscreen: boolean;
  isPictureInPicture: boolean;
}

/** What the web view itself can do with a film, and does at the moment. */
export function readWebPresentation(container: ElementWithPrefix, video: VideoWithPrefix): WebPresentation {
  const { requestFullscreen, webkitRequestFullscreen } = container;
  return {
    hasFullscreen: !!(requestFullscreen ?? webkitRequestFullscreen ?? video.webkitEnterFullscreen),
    hasPictureInPicture: hasPicture(video) || hasOwnPicture(video),
    isFullscreen: fullscreenElement() === container || !!video.webkitDisplayingFullscreen,
    isPictureInPicture:
      document.pictureInPictureElement === video || video.webkitPresentationMode === PICTURE,
  };
}

const PAGE_EVENTS = ['fullscreenchange', 'webkitfullscreenchange'];
const VIDEO_EVENTS = [
  'loadedmetadata',
  'webkitbeginfullscreen',
  'webkitendfullscreen',
  'enterpictureinpicture',
  'leavepictureinpicture',
  'webkitpresentationmodechanged',
];

/** Calls `look` whenever a film may be shown in another way. */
export function watchWebPresentation(video: HTMLVideoElement, look: () => void): () => void {
  for (const name of PAGE_EVENTS) document.addEventListener(name, look);
  for (const name of VIDEO_EVENTS) video.addEventListener(name, look);
  return () => {
    for (const name of PAGE_EVENTS) document.removeEventListener(name, look);
    for (const name of VIDEO_EVENTS) video.removeEventListener(name, look);
  };
}

/** Rejects where the web view can't, or won't. */
export async function toggleElementFullscreen(
  container: ElementWithPrefix,
  video: VideoWithPrefix,
): Promise<void> {
  if (fullscreenElement()) {
    if (typeof document.exitFullscreen === 'function') await document.exitFullscreen();
    else page().webkitExitFullscreen?.();
  } else if (typeof container.requestFullscreen === 'function') await container.requestFullscreen();
  else if (container.webkitRequestFullscreen) container.webkitRequestFullscreen();
  else if (video.webkitEnterFullscreen) video.webkitEnterFullscreen();
  else throw new Error('No full screen here');
}

/** Like `toggleElementFullscreen`, for the small window over everything. */
export async function togglePictureInPicture(video: VideoWithPrefix): Promise<void> {
  if (document.pictureInPictureElement === video) await document.exitPictureInPicture();
  else if (hasPicture(video)) await video.requestPictureInPicture();
  else if (hasOwnPicture(video)) {
    video.webkitSetPresentationMode?.(video.webkitPresentationMode === PICTURE ? 'inline' : PICTURE);
  } else throw new Error('No picture in picture here');
}

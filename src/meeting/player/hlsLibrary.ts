// Of its two forms the one that brings its worker along.
import Hls from 'hls.js/dist/hls.js';

interface HlsListener {
  onReady: () => void;
  /** It can't go on, or this web view can't do it at all. */
  onFail: () => void;
}

/** Plays a playlist in the element; returns its end. Loaded only where web views can't do it by themselves. */
export function startHls(
  media: HTMLMediaElement,
  address: string,
  { onReady, onFail }: HlsListener,
): () => void {
  if (!Hls.isSupported()) {
    onFail();
    return () => undefined;
  }
  const hls = new Hls({ enableWorker: true });
  hls.on(Hls.Events.MANIFEST_PARSED, onReady);
  hls.on(Hls.Events.ERROR, (_event, { fatal }) => {
    if (fatal) onFail();
  });
  hls.loadSource(address);
  hls.attachMedia(media);
  return () => hls.destroy();
}

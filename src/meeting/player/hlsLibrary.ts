import Hls from 'hls.js';

/** A file of its own, as it was published: the worker that the other form brings along doesn't outlive a bundler. */
const workerPath = new URL('hls.js/dist/hls.worker.js', import.meta.url).href;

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
  const hls = new Hls({ enableWorker: true, workerPath });
  hls.on(Hls.Events.MANIFEST_PARSED, onReady);
  hls.on(Hls.Events.ERROR, (_event, { fatal }) => {
    if (fatal) onFail();
  });
  hls.loadSource(address);
  hls.attachMedia(media);
  return () => hls.destroy();
}

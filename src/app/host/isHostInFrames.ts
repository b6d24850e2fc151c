/** What phones put beside the page. iOS shows `webkit` to every frame, but answers its calls in the page alone. */
const OBJECTS = ['zlobject', '__orvexManagedDocument', 'dsBridge', '_dsbridge'];

const MESSAGE = 'orvex-host-in-frame';
const PATIENCE_MS = 3000;

/** Asks a document as strange to the page as those of strangers. One that doesn't answer counts as a yes. */
function askFrame(): Promise<boolean> {
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-scripts');
  frame.hidden = true;
  frame.srcdoc = `<script>parent.postMessage({ type: '${MESSAGE}', found: ${JSON.stringify(OBJECTS)}.some((name) => name in window) }, '*')</script>`;
  return new Promise<boolean>((resolve) => {
    const hear = ({ source, data }: MessageEvent<{ type?: string; found?: boolean } | null>) => {
      if (source === frame.contentWindow && data?.type === MESSAGE) end(data.found !== false);
    };
    const timer = setTimeout(() => end(true), PATIENCE_MS);
    function end(found: boolean) {
      clearTimeout(timer);
      window.removeEventListener('message', hear);
      frame.remove();
      resolve(found);
    }
    window.addEventListener('message', hear);
    document.body.append(frame);
  });
}

let answer: Promise<boolean> | undefined;

/**
 * Whether the phone's functions, and with them the session, are within reach of every document in a frame. Android's
 * usual way of adding them does that, and no script can take them back from frames within the frame.
 */
export const isHostInFrames = (): Promise<boolean> =>
  (answer ??= OBJECTS.some((name) => name in window) ? askFrame() : Promise.resolve(false));

/** What phones put beside the page. iOS shows `webkit` to every frame, but answers its calls in the page alone. */
const OBJECTS = ['zlobject', '__orvexManagedDocument', 'dsBridge', '_dsbridge'];

const MESSAGE = 'orvex-host-in-frame';
const PATIENCE_MS = 3000;
const QUESTION = `<script>parent.postMessage({ type: '${MESSAGE}', found: ${JSON.stringify(OBJECTS)}.some((name) => name in window) }, '*')</script>`;

/** Asks a document as strange to the page as those of strangers; undefined when it doesn't answer. */
function askFrame(): Promise<boolean | undefined> {
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-scripts');
  frame.hidden = true;
  frame.srcdoc = QUESTION;
  return new Promise((resolve) => {
    const end = (found?: boolean) => {
      clearTimeout(timer);
      window.removeEventListener('message', hear);
      frame.remove();
      resolve(found);
    };
    const hear = ({ source, data }: MessageEvent<{ type?: string; found?: boolean } | null>) => {
      if (source === frame.contentWindow && data?.type === MESSAGE) end(data.found);
    };
    const timer = setTimeout(end, PATIENCE_MS);
    window.addEventListener('message', hear);
    document.body.append(frame);
  });
}

let answer: Promise<boolean | undefined> | undefined;

/**
 * Whether the phone's functions, and with them the session, are within reach of every document in a frame. Android's
 * usual way of adding them does that, and no script can take them back from frames within the frame. While that isn't
 * known, they count as within reach.
 */
export async function isHostInFrames(): Promise<boolean> {
  if (!OBJECTS.some((name) => name in window)) return false;
  answer ??= askFrame();
  const found = await answer;
  // A page that was asleep may answer next time.
  if (found === undefined) answer = undefined;
  return found ?? true;
}

import { useEffect, useRef } from 'react';
import { recordOf } from '~/app/base/records/read';
import { safeOpen } from '~/app/host/navigation/safeOpen';
import { addFrameScript } from './addFrameScript';
import { HtmlFrame } from './HtmlFrame';

const LINK_MESSAGE = 'orvex-held-link';
const HOLD = `<!DOCTYPE html><meta http-equiv="Content-Security-Policy" content="frame-src 'none'; object-src 'none'"><style>html, body, iframe { display: block; width: 100%; height: 100%; margin: 0; border: 0 }</style>`;

const inAttribute = (text: string) => text.replaceAll('&', '&amp;').replaceAll('"', '&quot;');

/** Runs within the document: its links can't be followed there. */
function handLinksOut(type: string): void {
  document.addEventListener('click', (event) => {
    const link = event.target instanceof Element && event.target.closest('a');
    if (!(link instanceof HTMLAnchorElement) || event.defaultPrevented) return;
    if (!link.protocol.startsWith('http') || link.hasAttribute('download')) return;
    event.preventDefault();
    window.parent.parent.postMessage({ type, href: link.href }, '*');
  });
}

/** For a document that `HeldFrame` will show; before `frameHtml`. */
export const prepareHeld = (page: Document): void => addFrameScript(page, handLinksOut, LINK_MESSAGE);

/**
 * Shows a document of one's own agents where the phone's functions reach every frame: each page to which it led would
 * have them. Within the frame around it no other page loads; links open outside.
 */
export function HeldFrame({ title, html }: { title: string; html: string }) {
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const hear = ({ source, data }: MessageEvent) => {
      const { type, href } = recordOf(data);
      const held = box.current?.querySelector('iframe')?.contentWindow?.[0];
      // Only a tap opens pages.
      if (type === LINK_MESSAGE && source === held && navigator.userActivation?.isActive !== false)
        safeOpen(href);
    };
    window.addEventListener('message', hear);
    return () => window.removeEventListener('message', hear);
  }, []);
  const held = `${HOLD}<iframe sandbox="allow-scripts allow-downloads" srcdoc="${inAttribute(html)}"></iframe>`;
  return (
    <div ref={box} style={{ display: 'contents' }}>
      <HtmlFrame allows="scripts and downloads" title={title} html={held} />
    </div>
  );
}

import { type ComponentProps, useLayoutEffect, useRef } from 'react';
import './HtmlFrame.css';

/** A stranger's page would tell its author who reads it. */
const NO_REQUESTS = `<meta http-equiv="Content-Security-Policy" content="default-src 'none'; style-src 'unsafe-inline'; img-src data: blob:; font-src data:; base-uri 'none'; form-action 'none'">`;

interface HtmlFrameProps extends Pick<
  ComponentProps<'iframe'>,
  'className' | 'style' | 'scrolling' | 'tabIndex'
> {
  title: string;
  html: string;
  /** What the document may do. Without anything it runs no script and asks for nothing; else it comes from `frameHtml`. */
  allows?: 'scripts' | 'scripts and downloads';
}

const SANDBOXES = { scripts: 'allow-scripts', 'scripts and downloads': 'allow-scripts allow-downloads' };

/** For a frame that stands on the page. It has its size first: scripts that draw at once would find none. */
export function fillFrame(frame: HTMLIFrameElement, html: string): void {
  frame.getBoundingClientRect();
  frame.srcdoc = html;
}

/**
 * Shows a stranger's document. It never shares the page's origin, so that it can't reach the application, its storage or
 * the host.
 */
export function HtmlFrame({ html, allows, className = '', ...attributes }: HtmlFrameProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  useLayoutEffect(() => fillFrame(frame.current!, allows ? html : NO_REQUESTS + html), [html, allows]);
  return (
    <iframe
      {...attributes}
      ref={frame}
      className={`html-frame ${className}`}
      sandbox={allows ? SANDBOXES[allows] : ''}
      referrerPolicy="no-referrer"
    />
  );
}

import type { ComponentProps } from 'react';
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
  allows?: keyof typeof SANDBOXES;
}

const SANDBOXES = {
  requests: '',
  scripts: 'allow-scripts',
  'scripts and downloads': 'allow-scripts allow-downloads',
};

/** For a frame that has just come onto the page: scripts that draw as soon as they run would find no size. */
export const layOutFrame = (frame: HTMLIFrameElement | null): void => void frame?.getBoundingClientRect();

/**
 * Shows a stranger's document. It never shares the page's origin, so that it can't reach the application, its storage or
 * the host.
 */
export const HtmlFrame = ({ html, allows, className = '', ...attributes }: HtmlFrameProps) => (
  <iframe
    {...attributes}
    ref={layOutFrame}
    className={`html-frame ${className}`}
    sandbox={allows ? SANDBOXES[allows] : ''}
    referrerPolicy="no-referrer"
    srcDoc={allows ? html : NO_REQUESTS + html}
  />
);

import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { awaitContent } from '~/ui/capture/awaitContent';
import { embedPictures } from '~/ui/capture/drawElement';
import { MarkdownText } from '~/chat/render/text/elements/MarkdownText';
import './minutesPaper.css';

export interface MinutesPaper {
  /** Stands on the page, where nobody sees it. */
  element: HTMLElement;
  remove: () => void;
}

/** What a screen offers beside a text. */
const CONTROLS = '.orvex-markdown-copy-table-header, .code-block-title';

/** Lays minutes out as on A4 paper, the way that screens show them: files are read and drawn from it. */
export async function layMinutesPaper(title: string, markdown: string): Promise<MinutesPaper> {
  const place = document.createElement('div');
  place.className = 'minutes-place';
  place.setAttribute('aria-hidden', 'true');
  const element = document.createElement('div');
  element.className = 'minutes-paper';
  place.append(element);
  document.body.append(place);
  const root = createRoot(element);
  flushSync(() =>
    root.render(
      <div className="enhanced-text-wrapper has-line-ends">
        <h1>{title}</h1>
        <MarkdownText text={markdown} />
      </div>,
    ),
  );
  // Formulas and pictures come later than the words.
  await awaitContent([element]);
  await embedPictures(element);
  for (const control of element.querySelectorAll(CONTROLS)) control.remove();
  return {
    element,
    remove: () => {
      root.unmount();
      place.remove();
    },
  };
}

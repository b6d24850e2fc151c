import { useRef, type MouseEvent } from 'react';
import { useDispatch } from 'react-redux';
import { canPreviewInline } from '~/app/base/records/fileKinds';
import { decodeNerLink } from '~/app/base/links/nerLink';
import { copyText } from '~/app/host/copyText';
import { safeOpen } from '~/app/host/navigation/safeOpen';
import { downloadFileName } from '~/app/net/downloadAnswerFile';
import { downloadWithNotice } from '~/ui/downloadWithNotice';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { CitedSource } from '~/chat/engine/store/A2AState';
import { translate } from '~/i18n/translate';
import { useOpenNerStock } from '~/ui/useOpenNerStock';
import { showToast } from '~/ui/showToast';
import { citedPassages } from '../sources/citationAddress';
import { tableCopyText } from './tableCopyText';

/** A second tap on a marker would open its sheet twice. */
const MARKER_PAUSE_MS = 300;

type TapEvent = MouseEvent<HTMLElement>;

/** A file card that was tapped to be seen. */
export interface TappedFile {
  url: string;
  originalUrl: string;
  name: string;
}

interface TextTaps {
  fileScopeId: string;
  /** What the sheet of a cited passage gets to know. */
  citedSource: (index: number) => Pick<CitedSource, 'viewData' | 'url'>;
  onFile: (file: TappedFile) => void;
}

function copy(text: string | null | undefined): void {
  const isCopied = copyText(text);
  void showToast(translate(isCopied ? 'CopyMsg' : 'MyAccountApiKeyCopyFailed'));
}

function copyTable(element: HTMLElement): void {
  const holder = element.closest<HTMLElement>('[data-tabledata]');
  const table = element.closest('.orvex-markdown-copy-table')?.querySelector('table');
  const text = holder?.dataset.tabledata || (table && tableCopyText(table));
  console.info('[EnhancedText][table-copy]', { length: text?.length, start: text?.slice(0, 120) });
  if (text) copy(text);
}

/**
 * One handler for everything that can be tapped in a text, also for what came as raw HTML. What was tapped is found from
 * the inside out: a tap on bold words in a link belongs to the link.
 */
export function useTextTaps({ fileScopeId, citedSource, onFile }: TextTaps) {
  const dispatch = useDispatch();
  const openNerStock = useOpenNerStock();
  const lastMarkerTap = useRef(-MARKER_PAUSE_MS);

  const download = (url: string, name?: string) => {
    downloadWithNotice(resolveProjectFileUrl(url, fileScopeId), name || downloadFileName(url));
  };

  const openEntity = (link: HTMLElement, event: TapEvent) => {
    event.stopPropagation();
    // A citation that was tapped before may still be loading; it would open over the security's page.
    dispatch(a2aActions.setShowPopData({ isShowPop: false }));
    openNerStock(decodeNerLink(link.getAttribute('href') ?? ''));
  };

  const openCitation = (marker: HTMLElement, { timeStamp }: TapEvent) => {
    if (timeStamp - lastMarkerTap.current < MARKER_PAUSE_MS) return;
    lastMarkerTap.current = timeStamp;
    const isNews = marker.classList.contains('localhost-url-box-news');
    const groups = citedPassages(marker.dataset.mylink ?? '', isNews ? 'news' : 'kesh');
    const value = groups.map((passages) =>
      passages.map((passage) => ({ ...passage, ...citedSource(passage.index) })),
    );
    dispatch(a2aActions.setShowPopData({ isShowPop: true, value, flag: isNews ? 'NEWS' : 'Kesh' }));
  };

  const tapFile = (card: HTMLElement, event: TapEvent) => {
    event.stopPropagation();
    const { mylink: url = '', originalUrl = url, filename, canpreview } = card.dataset;
    const name = filename || downloadFileName(url);
    if ((event.target as Element).closest('.zolt-file-action-download')) download(url, name);
    else if (canpreview === 'true') onFile({ url, originalUrl, name });
  };

  const openLink = (link: HTMLElement) => {
    const address = link.dataset.mylink ?? '';
    if (canPreviewInline(address)) download(address);
    else safeOpen(address, { iswkwebview: 1 });
  };

  /** The first that contains the tapped element takes the tap. */
  const actions: [selector: string, act: (element: HTMLElement, event: TapEvent) => void][] = [
    ['.ner-item', openEntity],
    ['.copy-code-btn', (button) => copy(button.parentElement?.nextElementSibling?.textContent)],
    ['.copy-button-table', copyTable],
    [
      '.copy-button',
      (button) => copy(button.parentElement?.nextElementSibling?.nextElementSibling?.textContent),
    ],
    ['.zolt-file-card', tapFile],
    ['.zoltlink[data-mylink]', openLink],
    ['.localhost-url-box, .tableReference', openCitation],
    // Of a diagram: by itself it would lead the application away.
    ['a', (link) => safeOpen(link.getAttribute('href'), { iswkwebview: 1 })],
  ];

  return (event: TapEvent) => {
    if (!(event.target instanceof Element)) return;
    for (const [selector, act] of actions) {
      const element = event.target.closest<HTMLElement>(selector);
      if (!element || !event.currentTarget.contains(element)) continue;
      event.preventDefault();
      act(element, event);
      return;
    }
  };
}

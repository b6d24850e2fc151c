import { useCallback } from 'react';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { recordOf, textOf } from '~/app/base/records/read';
import type { SectionItem, SectionItemKind } from '~/market/cards/frame/SectionProps';
import { formatDocumentTime } from './documentTime';
import { buildReadingPath } from './readingHandoff';

export const isDocumentRowClickable = (
  { documentId, summary, content }: SectionItem,
  kind: SectionItemKind,
): boolean => Boolean(documentId || (kind === 'event' && (summary || content)));

/** Opens what a list of a security's page names: news on the news page, everything else on the reading page. */
export function useOpenDocument(zoltCode: string): (item: SectionItem, kind?: SectionItemKind) => void {
  const { openPage } = useOpenPage();
  return useCallback(
    (item, kind = 'news') => {
      if (!isDocumentRowClickable(item, kind)) return;
      const { documentId = '', title = '', documentType = 'news', publishTime } = item;
      if (kind === 'news' || kind === 'commodity-news') {
        const query = new URLSearchParams({ title, documentType });
        const path = `/assets/stock/${encodeURIComponent(zoltCode)}/news/${encodeURIComponent(documentId)}`;
        openPage(`${path}?${query.toString()}`, { independent: true });
        return;
      }
      const entry = {
        title,
        date: publishTime ? formatDocumentTime(publishTime, kind) : '',
        body: item.content || item.summary || '',
        documentId,
        attachment: textOf(recordOf(item.attachments?.[0]).url),
      };
      openPage(buildReadingPath(zoltCode, kind, entry), { independent: true });
    },
    [openPage, zoltCode],
  );
}

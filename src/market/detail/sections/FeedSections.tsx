import { useLoad } from '~/ui/load/useLoad';
import { classifySecurityTemplate, isCommodityTemplate } from '~/market/data/calendar/securityKind';
import { type FeedKind, loadAiNews, loadSecurityFeed } from '../documents/securityFeeds';
import type { SectionProps } from '../page/SectionProps';
import { useSecurityQuote } from '../quote/useSecurityQuote';
import { DocumentTable } from './DocumentTable';

const useFeed = (zoltCode: string, kind: FeedKind) =>
  useLoad(zoltCode && `${kind} ${zoltCode}`, () => loadSecurityFeed(zoltCode, kind));

function SecurityNews({ zoltCode, onItemClick }: SectionProps) {
  const feed = useFeed(zoltCode, 'news');
  return (
    <DocumentTable
      titleKey="assetsStockDetailInfoBoardTitle"
      feed={feed}
      kind="news"
      onItemClick={onItemClick}
    />
  );
}

function CommodityNews({ zoltCode, onItemClick }: SectionProps) {
  const name = useSecurityQuote((quote) => quote.name);
  const feed = useLoad(name && `news ${zoltCode} ${name}`, () => loadAiNews(zoltCode, name));
  return (
    <DocumentTable
      titleKey="assetsStockDetailInfoBoardTitle"
      feed={feed}
      kind="commodity-news"
      onItemClick={onItemClick}
    />
  );
}

/** What is written about the security these days. */
export const InfoBoardSection = (props: SectionProps) =>
  isCommodityTemplate(classifySecurityTemplate(props)) ? (
    <CommodityNews {...props} />
  ) : (
    <SecurityNews {...props} />
  );

export function BigEventSection({ zoltCode, onItemClick }: SectionProps) {
  const feed = useFeed(zoltCode, 'big-event');
  return (
    <DocumentTable
      titleKey="assetsStockDetailBigEventTitle"
      feed={feed}
      kind="event"
      onItemClick={onItemClick}
    />
  );
}

export function ReportSection({ zoltCode, onItemClick }: SectionProps) {
  const feed = useFeed(zoltCode, 'report');
  return (
    <DocumentTable
      titleKey="assetsStockDetailReportTitle"
      feed={feed}
      kind="report"
      onItemClick={onItemClick}
    />
  );
}

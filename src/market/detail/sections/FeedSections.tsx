/*
 * Ties each document section of the page to its feed and draws it with DocumentTable. News of a
 * commodity is looked up by code and name, while the other feeds need only the code and the
 * service's name for the feed.
 */
import { useLoad } from '~/ui/load/useLoad';
import { classifySecurityTemplate, isCommodityTemplate } from '~/market/data/calendar/securityKind';
import { type FeedKind, loadAiNews, loadSecurityFeed } from '../documents/securityFeeds';
import type { SectionItemKind, SectionProps } from '~/market/cards/frame/SectionProps';
import { useSecurityQuote } from '../quote/useSecurityQuote';
import { DocumentTable } from './DocumentTable';

interface SecurityFeedProps extends SectionProps {
  titleKey: string;
  kind: SectionItemKind;
  /** As the service calls it. */
  feedKind: FeedKind;
}

function SecurityFeed({ zoltCode, feedKind, ...table }: SecurityFeedProps) {
  // The key carries the feed's kind as well as the code, so news, events and reports of one
  // security stay apart. Without a code the key is empty.
  const feed = useLoad(zoltCode && `${feedKind} ${zoltCode}`, () => loadSecurityFeed(zoltCode, feedKind));
  return <DocumentTable feed={feed} {...table} />;
}

const NEWS = 'assetsStockDetailInfoBoardTitle';

function CommodityNews({ zoltCode, onItemClick }: SectionProps) {
  const name = useSecurityQuote((quote) => quote.name);
  // The name comes from the live quote, so the key stays empty until there is one, and a changed
  // name makes a new key.
  const feed = useLoad(name && `news ${zoltCode} ${name}`, () => loadAiNews(zoltCode, name));
  return <DocumentTable titleKey={NEWS} feed={feed} kind="commodity-news" onItemClick={onItemClick} />;
}

/** What is written about the security these days. */
export const InfoBoardSection = (props: SectionProps) =>
  isCommodityTemplate(classifySecurityTemplate(props)) ? (
    <CommodityNews {...props} />
  ) : (
    <SecurityFeed titleKey={NEWS} kind="news" feedKind="news" {...props} />
  );

export const BigEventSection = (props: SectionProps) => (
  <SecurityFeed titleKey="assetsStockDetailBigEventTitle" kind="event" feedKind="big-event" {...props} />
);

export const ReportSection = (props: SectionProps) => (
  <SecurityFeed titleKey="assetsStockDetailReportTitle" kind="report" feedKind="report" {...props} />
);

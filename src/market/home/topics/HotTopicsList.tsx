import { useCallback, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { useNavigate } from 'react-router';
import { openOrvexPage } from '~/app/host/hostBridge';
import { selectSelectedSecurities } from '~/chat/engine/store/a2aSelectors';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { assetsActions } from '~/chat/engine/store/assetsSlice';
import { relatedStockPrompt } from '~/chat/embedded/assetReferencePrompts';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import { type HotEvent, hotEventPage } from '~/market/data/api/hotTopics';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { useQuoteSummaries } from '~/market/data/quotes/useQuoteSummaries';
import { LoadState } from '~/ui/load/LoadState';
import { usePages } from '~/ui/load/usePages';
import { StatusPanel } from '~/ui/StatusPanel';
import { useWatchlistQuickAdd } from '../watchlist/useWatchlistQuickAdd';
import { HotTopic } from './HotTopic';
import './HotTopicsList.css';
import type { ChatStockPayload } from './RelatedChip';

interface HotTopicsListProps {
  /** Inside the market home, whose other lists look otherwise. */
  embedded?: boolean;
  active?: boolean;
  /** Grows when the reader taps the tab that is open already. */
  refreshKey?: number;
}

const PAGE_SIZE = 10;

async function loadTopics(pageNum = 1) {
  const { events, received } = await hotEventPage({ pageNum, pageSize: PAGE_SIZE });
  return { items: events, next: received >= PAGE_SIZE ? pageNum + 1 : undefined };
}

const codesOf = (topics: readonly HotEvent[]) => [
  ...new Set(
    topics.flatMap(({ indexZoltCode, relatedIndices, relatedStocks }) => [
      indexZoltCode,
      ...relatedIndices.map(({ zoltCode }) => zoltCode),
      ...relatedStocks.map(({ zoltCode }) => zoltCode),
    ]),
  ),
];

const NO_TOPICS: readonly HotEvent[] = [];

/** What the market talks about, with the securities that it concerns. */
export function HotTopicsList({ embedded = false, active = true, refreshKey = 0 }: HotTopicsListProps) {
  const { t } = useTranslation();
  const [wasActive, setWasActive] = useState(active);
  if (active && !wasActive) setWasActive(true);
  const pages = usePages({ key: wasActive && 'hot topics', load: loadTopics, idOf: ({ id }) => id });
  const topics = pages.data ?? NO_TOPICS;

  const askAgain = useEffectEvent(() => {
    if (active && pages.status !== 'loading' && !topics.length) pages.refresh();
  });
  useEffect(() => askAgain(), [active, refreshKey]);
  useEffect(() => {
    if (active) trackAssetsEvent('hotTopics.page-view');
  }, [active]);

  const quotes = useQuoteSummaries(useMemo(() => codesOf(topics), [topics]));
  const actions = useTopicActions();

  if (!topics.length) {
    const empty = (
      <StatusPanel title={t('assetsEmpty')} actions={[{ label: t('assetsRetry'), onClick: pages.refresh }]} />
    );
    return <LoadState of={pages} waiting={t('assetsLoading')} failed={t('assetsError')} empty={empty} />;
  }
  return (
    <div className={`orvex-assets-hot-topics ${embedded ? '' : 'orvex-assets__list'}`.trim()}>
      <ol className="orvex-assets-hot-topics__topics">
        {topics.map((topic, place) => (
          <HotTopic key={topic.id} topic={topic} place={place} quotes={quotes} {...actions} />
        ))}
      </ol>
      <div ref={pages.endRef} />
      <LoadState
        of={{ status: pages.status, retry: pages.retry }}
        isLine
        waiting={t('assetsLoading')}
        failed={t('assetsError')}
        empty={pages.isComplete && t('assetsHotTopicNoMore')}
      />
    </div>
  );
}

function useTopicActions() {
  const navigate = useNavigate();
  const dispatch = useDispatch();
  const openSecurity = useOpenSecurity();
  const securities = useSelector(selectSelectedSecurities);
  const { addToWatchlist, savingCodes } = useWatchlistQuickAdd('assets-hot-topics');

  const openTopic = useCallback(
    ({ id, title }: HotEvent) => {
      trackAssetsEvent('hotTopics.topic.view', { target_detail_info: title });
      const path = `/assets/hot-topic/${encodeURIComponent(id)}`;
      const [address] = window.location.href.split(/[?#]/);
      const mainUrl = `${address}#${path}${title && `?title=${encodeURIComponent(title)}`}`;
      if (!openOrvexPage({ mainUrl })) void navigate(path, { state: { title } });
    },
    [navigate],
  );
  const addToChat = useCallback(
    (stock: ChatStockPayload, topic: HotEvent) => {
      const others = securities.filter(({ code }) => normalizeCode(code) !== stock.zoltCode);
      if (stock.zoltCode) dispatch(a2aActions.setSelectedSecurities(others));
      dispatch(assetsActions.injectInputDraft(relatedStockPrompt(stock, topic)));
    },
    [dispatch, securities],
  );
  return {
    onOpenTopic: openTopic,
    onAddToChat: addToChat,
    onAdd: addToWatchlist,
    onOpen: openSecurity,
    savingCodes,
  };
}

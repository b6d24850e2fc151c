import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { beneficiaryStockPrompt } from '~/chat/embedded/assetReferencePrompts';
import { listTopicBeneficiaries, type TopicBeneficiary } from '~/market/data/api/hotTopics';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import { useQuoteSummaries } from '~/market/data/quotes/useQuoteSummaries';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Tabs } from '~/ui/controls/Tabs';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { useReturnState, useScrollPlace } from '~/ui/useReturnState';
import { beneficiariesOf, beneficiaryChange, type ChainTab } from './beneficiaryFigures';
import './HotTopicDetailPage.css';
import { HotTopicBeneficiaryCard } from './HotTopicBeneficiaryCard';
import { useAskTopicExpert } from './useAskTopicExpert';
import { useMainNetInflow } from './useMainNetInflow';

interface TopicPartProps {
  topicId: string;
  topicTitle: string;
}

const TABS: readonly { id: ChainTab; labelKey: string }[] = [
  { id: '', labelKey: 'assetsHotTopicChainAll' },
  { id: '1', labelKey: 'assetsHotTopicChainUpstream' },
  { id: '2', labelKey: 'assetsHotTopicChainMidstream' },
  { id: '3', labelKey: 'assetsHotTopicChainDownstream' },
];

const NONE: readonly TopicBeneficiary[] = [];

/** The companies that gain from a topic, by their place in its industry. */
export function TopicBeneficiaries({ topicId, topicTitle }: TopicPartProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const openSecurity = useOpenSecurity();
  const ask = useAskTopicExpert();
  const [tab, setTab] = useReturnState<ChainTab>('beneficiaries', '');
  const keepPlace = useScrollPlace(`beneficiaries ${tab}`);
  const list = useLoad(`beneficiaries ${topicId}`, () => listTopicBeneficiaries(topicId));
  const all = list.data ?? NONE;
  const codes = useMemo(() => [...new Set(all.map(({ zoltCode }) => zoltCode))], [all]);
  const quotes = useQuoteSummaries(codes);
  const inflows = useMainNetInflow(codes);
  const shown = beneficiariesOf(all, tab);

  const choose = (next: ChainTab) => {
    if (next === tab) return;
    trackEvent('assets.hot-topic.beneficiary.tab', { topicId, tab: next || 'all' });
    setTab(next);
  };
  const open = useCallback(
    ({ zoltCode, zoltName }: TopicBeneficiary) => {
      trackEvent('assets.hot-topic.beneficiary.card.click', { topicId, zoltCode, name: zoltName });
      openSecurity(zoltCode, {
        sourceType: 'hot-topic',
        sourceId: topicId,
        sourceName: topicTitle,
        items: all.map((item) => ({ code: item.zoltCode, name: item.zoltName })),
      });
    },
    [openSecurity, topicId, topicTitle, all],
  );
  const addToChat = (item: TopicBeneficiary) => {
    const { zoltCode, zoltName } = item;
    const quote = quotes.get(zoltCode);
    trackEvent('assets.hot-topic.beneficiary.add-to-chat', { topicId, zoltCode, name: zoltName });
    dispatch(a2aActions.setSelectedSecurities([]));
    const figures = {
      currentPrice: quote?.currentPrice,
      changeText: beneficiaryChange(item, quote),
      netInflowAmount: inflows.get(zoltCode),
    };
    ask(beneficiaryStockPrompt(item, topicTitle, figures));
  };
  return (
    <section className="hot-topic-page__section">
      <SectionHeader title={t('assetsHotTopicBeneficiaries')} />
      <Tabs
        label={t('assetsHotTopicBeneficiaries')}
        tabs={TABS.map(({ id, labelKey }) => ({ id, label: t(labelKey) }))}
        chosen={tab}
        onChoose={choose}
        className="hot-topic-page__tabs"
      />
      {shown.length > 0 ? (
        <ul ref={keepPlace} className="hot-topic-page__cards">
          {shown.map((item) => (
            <HotTopicBeneficiaryCard
              key={item.zoltCode}
              item={item}
              quote={quotes.get(item.zoltCode)}
              inflow={inflows.get(item.zoltCode)}
              onOpen={() => open(item)}
              onAddToChat={() => addToChat(item)}
            />
          ))}
        </ul>
      ) : (
        <LoadState
          of={{ status: list.status, retry: list.retry }}
          isLine
          waiting={t('assetsLoading')}
          empty={t('assetsEmpty')}
        />
      )}
    </section>
  );
}

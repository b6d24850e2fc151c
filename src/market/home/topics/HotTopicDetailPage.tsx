import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useParams, useSearchParams } from 'react-router';
import { recordOf, textOf } from '~/app/base/records/read';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { useAgentChatMode } from '~/chat/composer/bar/useAgentChatMode';
import { AssetsChatBar } from '~/chat/embedded/AssetsChatBar';
import { AssetsChatSheet } from '~/chat/embedded/AssetsChatSheet';
import { hotTopicPickPrompt } from '~/chat/embedded/assetReferencePrompts';
import { getHotTopicDetail, listHotEvents } from '~/market/data/api/hotTopics';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { Icon } from '~/ui/icons/Icon';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { useScrollPlace } from '~/ui/useReturnState';
import './HotTopicDetailPage.css';
import { TopicBeneficiaries } from './TopicBeneficiaries';
import { TopicResearches } from './TopicResearches';
import { useAskTopicExpert } from './useAskTopicExpert';

/** The list knows what the details may leave out. */
const KNOWN_TOPICS = 20;

/** A topic of the day with the companies that gain from it and what is written about it. */
export function HotTopicDetailPage({ pageActive = true }: ScreenProps) {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  const { id = '' } = useParams();
  const [attempt, setAttempt] = useState(0);
  useAgentChatMode();
  const expertTitle = t('assetsExpertHotTopics');
  return (
    <HeaderPage
      title={t('assetsHotTopicDetailTitle')}
      onBack={stepBack}
      backgroundColor="var(--orvex-surface)"
      nativeMode="title"
      enabled={pageActive}
      className="hot-topic-page"
    >
      <div ref={useScrollPlace('topic')} className="hot-topic-page__body">
        {id && <Topic key={`${id} ${attempt}`} id={id} onRetry={() => setAttempt(attempt + 1)} />}
      </div>
      <AssetsChatBar source="hot-topics" expertTitle={expertTitle} inFlow />
      <AssetsChatSheet isActive={pageActive} />
    </HeaderPage>
  );
}

function Topic({ id, onRetry }: { id: string; onRetry: () => void }) {
  const { t } = useTranslation();
  const [query] = useSearchParams();
  const { state } = useLocation();
  const ask = useAskTopicExpert();
  const [isExpanded, setIsExpanded] = useState(false);
  const detail = useLoad(`hot topic ${id}`, () => getHotTopicDetail(id));
  const known = useLoad('known topics', () => listHotEvents({ pageNum: 1, pageSize: KNOWN_TOPICS }));
  const listed = known.data?.find((topic) => topic.id === id);
  useEffect(() => trackEvent('assets.hot-topic.detail.enter', { topicId: id }), [id]);

  const title =
    detail.data?.title ||
    textOf(recordOf(state).title) ||
    query.get('title') ||
    listed?.title ||
    t('assetsHotTopicDetailTitle');
  const summary = detail.data?.content || detail.data?.summary || listed?.summary || '';

  const askExpert = () => {
    trackEvent('assets.hot-topic.topic.add-to-chat', { topicId: id });
    ask(hotTopicPickPrompt({ id, title, content: summary }));
  };
  return (
    <>
      {!detail.data && (
        <LoadState
          of={{ ...detail, retry: onRetry }}
          waiting={t('assetsLoading')}
          failed={t('assetsError')}
        />
      )}
      {detail.data && (
        <header className="hot-topic-page__head">
          <span className="hot-topic-page__label">热议话题</span>
          <h1>{title}</h1>
          {summary && (
            <div className={`hot-topic-page__summary ${isExpanded ? 'is-expanded' : ''}`}>
              <p>{summary}</p>
              <button
                type="button"
                aria-label={isExpanded ? '收起' : '展开'}
                aria-expanded={isExpanded}
                onClick={() => setIsExpanded(!isExpanded)}
              >
                <Icon name="down" size={18} />
              </button>
            </div>
          )}
          <button type="button" className="hot-topic-page__ask" onClick={askExpert}>
            <Icon name="robot" size={18} />
            Orvex 深度解读
          </button>
        </header>
      )}
      {/* They load beside the topic and show with it. */}
      <div hidden={!detail.data}>
        <TopicBeneficiaries topicId={id} topicTitle={title} />
        <TopicResearches topicId={id} topicTitle={title} />
      </div>
    </>
  );
}

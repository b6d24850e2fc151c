import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { openOrvexPage } from '~/app/host/hostBridge';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { researchSummaryPrompt } from '~/chat/embedded/assetReferencePrompts';
import { listTopicResearches, type TopicResearch } from '~/market/data/api/hotTopics';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { IconButton } from '~/ui/controls/IconButton';
import { Tabs } from '~/ui/controls/Tabs';
import { Icon } from '~/ui/icons/Icon';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { pressProps } from '~/ui/touch/pressProps';
import { useReturnState } from '~/ui/useReturnState';
import './HotTopicDetailPage.css';
import { formatPublishTime, researchTypeOf, titleWithType } from './topicResearch';
import { useAskTopicExpert } from './useAskTopicExpert';

interface TopicPartProps {
  topicId: string;
  topicTitle: string;
}

const SORTS = [
  { id: '1', labelKey: 'assetsHotTopicResearchLatest' },
  { id: '2', labelKey: 'assetsHotTopicResearchHottest' },
] as const;

/** The service names them in Chinese, whatever the reader speaks. */
const FILTERS = {
  全部: 'assetsHotTopicNoNews',
  研报: 'assetsHotTopicNoResearch',
  点评: 'assetsHotTopicNoCommentary',
  会议: 'assetsHotTopicNoMeetings',
} as const;
type Filter = keyof typeof FILTERS;
const filters = Object.keys(FILTERS) as Filter[];

const NONE: readonly TopicResearch[] = [];

/** Reports, comments and meetings about a topic. */
export function TopicResearches({ topicId, topicTitle }: TopicPartProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const ask = useAskTopicExpert();
  const [sortType, setSortType] = useReturnState<'1' | '2'>('researches sort', '1');
  const [filter, setFilter] = useReturnState<Filter>('researches filter', '全部');
  const list = useLoad(`researches ${topicId} ${sortType}`, () =>
    listTopicResearches({ hotTopicId: topicId, sortType }),
  );
  const shown = (list.data ?? NONE).filter((item) => filter === '全部' || researchTypeOf(item) === filter);

  const sortBy = (next: '1' | '2') => {
    if (next === sortType) return;
    trackEvent('assets.hot-topic.research.tab', { topicId, tab: next });
    setSortType(next);
  };
  const openPage = (path: string, state?: object) => {
    const [address] = window.location.href.split(/[?#]/);
    if (!openOrvexPage({ mainUrl: `${address}#${path}` })) void navigate(path, { state });
  };
  const open = (item: TopicResearch) => {
    const { id, meetingId, title } = item;
    trackEvent('assets.hot-topic.research.card.click', { topicId, researchId: id, title });
    const type = researchTypeOf(item);
    const meeting = meetingId || id;
    if (type === '研报') return;
    if (type === '会议') {
      if (meeting) openPage(`/meeting/${encodeURIComponent(meeting)}`);
      return;
    }
    const kind = type === '点评' ? 'comment' : 'news';
    const query = new URLSearchParams({ researchId: id, title, sort: sortType, kind });
    openPage(`/assets/hot-topic/${encodeURIComponent(topicId)}/comment?${query.toString()}`, {
      comment: item,
    });
  };
  const addToChat = (item: TopicResearch) => {
    trackEvent('assets.hot-topic.research.add-to-chat', { topicId, researchId: item.id });
    ask(researchSummaryPrompt(item, topicTitle));
  };
  return (
    <section className="hot-topic-page__section">
      <SectionHeader title="相关资讯" />
      <Tabs
        label="相关资讯"
        tabs={SORTS.map(({ id, labelKey }) => ({ id, label: t(labelKey) }))}
        chosen={sortType}
        onChoose={sortBy}
        className="hot-topic-page__tabs"
      />
      <div className="hot-topic-page__filters">
        {filters.map((name) => (
          <button key={name} type="button" aria-pressed={name === filter} onClick={() => setFilter(name)}>
            {name}
          </button>
        ))}
      </div>
      {shown.length > 0 ? (
        <ul className="hot-topic-page__researches">
          {shown.map((item, place) => (
            <ResearchItem
              key={item.id || place}
              item={item}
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
          empty={t(FILTERS[filter])}
        />
      )}
    </section>
  );
}

interface ResearchItemProps {
  item: TopicResearch;
  onOpen: () => void;
  onAddToChat: () => void;
}

function ResearchItem({ item, onOpen, onAddToChat }: ResearchItemProps) {
  const { t } = useTranslation();
  const type = researchTypeOf(item);
  const { date, time } = formatPublishTime(item.publishTime);
  return (
    <li className="topic-research">
      <div className="topic-research__main" {...pressProps(onOpen)}>
        <span className="topic-research__when">
          {date}
          <br />
          {time}
        </span>
        <span className="topic-research__text">
          <b>{titleWithType(item.title, type)}</b>
          {item.summary && <span>{item.summary}</span>}
        </span>
        {type === '会议' && <Icon name="next" size={18} />}
      </div>
      {type !== '会议' && (
        <IconButton icon="newChat" label={t('assetsHotTopicAddToChat')} onClick={onAddToChat} />
      )}
    </li>
  );
}

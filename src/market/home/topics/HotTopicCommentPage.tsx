import { useLocation, useParams, useSearchParams } from 'react-router';
import { isRecord, recordOf, textOf } from '~/app/base/records/read';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { listTopicResearches } from '~/market/data/api/hotTopics';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { useLoad } from '~/ui/load/useLoad';
import './HotTopicCommentPage.css';
import { titleWithType } from './topicResearch';

interface Comment {
  title: string;
  source: string;
  text: string;
}

const commentOf = (item: unknown): Comment => {
  const { title, source, content, summary } = recordOf(item);
  return { title: textOf(title), source: textOf(source), text: textOf(content) || textOf(summary) };
};

/** A comment or a piece of news about a topic. A page of the host's own has only the address to find it by. */
export function HotTopicCommentPage() {
  const stepBack = useStepBack();
  const { id = '' } = useParams();
  const [query] = useSearchParams();
  const { comment: handedOver } = recordOf(useLocation().state);
  const isNews = query.get('kind') === 'news';
  const [researchId, title] = [query.get('researchId'), query.get('title')];

  const found = useLoad(
    !isRecord(handedOver) && `research ${id} ${researchId ?? ''} ${title ?? ''}`,
    async () => {
      const list = await listTopicResearches({ hotTopicId: id, sortType: query.get('sort') ?? '1' });
      return list.find((item) => (researchId ? item.id === researchId : item.title === title)) ?? null;
    },
  );
  const item = isRecord(handedOver) ? handedOver : found.data;
  const comment = item && commentOf(item);
  return (
    <HeaderPage
      title={isNews ? '资讯详情' : '点评详情'}
      onBack={stepBack}
      backgroundColor="var(--orvex-surface)"
      nativeMode="title"
    >
      {comment ? (
        <article className="topic-comment">
          {comment.source && <p className="topic-comment__source">{comment.source}</p>}
          <h1>{isNews ? comment.title : titleWithType(comment.title, '点评')}</h1>
          <p className="topic-comment__text">{comment.text}</p>
        </article>
      ) : (
        <p className="topic-comment__none" role="status">
          {found.status === 'loading' ? '正在加载…' : '内容不可用，请返回列表重新打开。'}
        </p>
      )}
    </HeaderPage>
  );
}

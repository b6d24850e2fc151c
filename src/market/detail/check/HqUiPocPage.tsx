import { useStepBack } from '~/app/host/navigation/useStepBack';
import { requestDataSessionId } from '~/market/data/client/OrvexSession';
import { TrendChart } from '~/market/data/trend/TrendChart';
import { useStockTrend } from '~/market/data/trend/useStockTrend';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { ListRow } from '~/ui/controls/ListRow';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { type Loaded, useLoad } from '~/ui/load/useLoad';
import { formatDocumentTime } from '../documents/documentTime';
import { loadSecurityFeed, type SecurityFeedItem } from '../documents/securityFeeds';
import './HqUiPocPage.css';

const SECURITY = { zoltCode: '600000.SH', name: '浦发银行' };
const MOST_ROWS = 8;
/** Nobody marks the news: bad ones tell themselves by their words. */
const BAD_NEWS = /下跌|大跌|亏损|处罚|诉讼|立案|违规|违约|减持|风险|退市/;

async function loadSession(): Promise<string> {
  const id = await requestDataSessionId();
  if (!id) throw new Error('missing sessionId');
  return id;
}

function sessionText(session: Loaded<string>): string {
  if (session.status === 'ready') return `会话就绪（${session.data.slice(0, 8)}…）`;
  if (session.status === 'loading') return '初始化 Halvo 会话中…';
  const { error } = session;
  const reason = error instanceof Error ? error.message : String(error);
  return `Halvo 会话失败（${reason}）——以下为无会话空态渲染验证`;
}

function MinuteCard() {
  const { isLive, status: _status, error: _error, ...trend } = useStockTrend(SECURITY.zoltCode);
  return (
    <Card>
      <SectionHeader title="TrendChart · 分时图" />
      <TrendChart {...trend} {...SECURITY} live={isLive} />
    </Card>
  );
}

interface NewsCardProps {
  title: string;
  pageId: string;
  belongs?: (item: SecurityFeedItem) => boolean;
}

function NewsCard({ title, pageId, belongs = () => true }: NewsCardProps) {
  const news = useLoad(pageId, () => loadSecurityFeed(SECURITY.zoltCode, 'news'));
  const items = news.data?.filter(belongs).reverse().slice(0, MOST_ROWS) ?? [];
  return (
    <Card>
      <SectionHeader title={title} />
      {items.map((item) => (
        <ListRow
          key={item.id}
          title={item.title}
          value={formatDocumentTime(item.publishTime)}
          onClick={() => console.info('[HqUiPoC] news row click', item, { pageId, ...SECURITY })}
        />
      ))}
      {items.length === 0 && <LoadState of={{ ...news, data: undefined }} empty="暂无数据" isLine />}
    </Card>
  );
}

/** For developers: a security's chart and news as cards of their own, with a session and without. */
export function HqUiPocPage() {
  const leave = useStepBack();
  const session = useLoad('data session', loadSession);
  return (
    <HeaderPage title={`hq-ui PoC（${SECURITY.name}）`} onBack={leave} className="hq-ui-poc">
      <p className="hq-ui-poc__session">{sessionText(session)}</p>
      {session.status !== 'loading' && (
        <>
          <MinuteCard />
          <NewsCard title="ListRow · 公司资讯" pageId="hq-poc-company-news" />
          <NewsCard
            title="ListRow · 负面资讯"
            pageId="hq-poc-negative-news"
            belongs={({ title }) => BAD_NEWS.test(title)}
          />
        </>
      )}
    </HeaderPage>
  );
}

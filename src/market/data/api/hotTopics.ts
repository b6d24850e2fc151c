import { type Fields, recordOf, textOf } from '~/app/base/records/read';
import { filledText, firstPresent, presentText } from './aliases';
import { htmlToPlainText } from './htmlToPlainText';
import { askResearch, askResearchList, bodyOf, pickBilingualText, qelmListOf } from './researchContent';

export interface RelatedSecurity {
  zoltCode: string;
  name: string;
  changeRate: string;
}

export interface HotEvent {
  id: string;
  title: string;
  summary: string;
  relatedIndices: RelatedSecurity[];
  indexZoltCode: string;
  indexName: string;
  indexChange: string;
  relatedStocks: RelatedSecurity[];
}

const COMMA = /[,，]/;

/** Codes come as records, as texts, or as several in one text. */
export function normalizeRelatedSecurities(value: unknown): RelatedSecurity[] {
  const items: unknown[] = Array.isArray(value) ? value : typeof value === 'string' ? [value] : [];
  return items
    .flatMap((item): RelatedSecurity[] => {
      if (typeof item === 'string')
        return item
          .split(COMMA)
          .map((code) => ({ zoltCode: code.trim().toUpperCase(), name: '', changeRate: '' }));
      const record = recordOf(item);
      return [
        {
          zoltCode: presentText(record, 'zoltCode', 'code', 'f_001').toUpperCase(),
          name: presentText(record, 'zoltName', 'name', 'f_002'),
          changeRate: presentText(record, 'changeRate', 'stockChangeRate', 'chg', 'pctChange'),
        },
      ];
    })
    .filter(({ zoltCode }) => zoltCode);
}

function relatedStocksOf(event: Fields): RelatedSecurity[] {
  const stocks = normalizeRelatedSecurities(
    firstPresent(event, 'relatedStocks', 'stocks', 'stockList', 'relatedStockList', 'F14_10973'),
  );
  if (stocks.length) return stocks;
  const zoltCode = presentText(event, 'stockZoltCode', 'zoltCode', 'stockCode').toUpperCase();
  const name = presentText(event, 'stockName', 'zoltName', 'relatedStockName');
  const changeRate = presentText(event, 'stockChangeRate', 'stockChange', 'changeRate');
  return zoltCode || name ? [{ zoltCode, name, changeRate }] : [];
}

const titleOf = (record: Fields) =>
  pickBilingualText(firstPresent(record, 'title', 'name', 'topicName', 'hotTopicName'), record.titleEn);

function toHotEvent(event: Fields): HotEvent {
  const relatedIndices = normalizeRelatedSecurities(firstPresent(event, 'relatedIndices', 'F13_10973'));
  const indexCodes =
    firstPresent(event, 'indexZoltCode', 'indexCode', 'sectorZoltCode') ?? relatedIndices[0]?.zoltCode;
  return {
    id: presentText(event, 'id', 'topicId', 'hotTopicId'),
    title: titleOf(event),
    summary: pickBilingualText(
      firstPresent(event, 'summary', 'abstract', 'description', 'reason', 'content'),
      firstPresent(event, 'contentEn', 'summaryEn'),
    ),
    relatedIndices,
    indexZoltCode: textOf(indexCodes).toUpperCase().split(COMMA)[0].trim(),
    indexName: presentText(event, 'indexName', 'sectorName', 'relatedIndexName'),
    indexChange: presentText(event, 'indexChange', 'indexChangeRate', 'sectorChange', 'changeRate'),
    relatedStocks: relatedStocksOf(event),
  };
}

const MOST_EVENTS = 30;

function hotEventQuery(pageNum: unknown, pageSize: unknown) {
  const size = Math.min(MOST_EVENTS, Math.max(1, Number(pageSize) || 20));
  return {
    condition: '',
    pageNo: Math.max(1, Number(pageNum) || 1),
    pageSize: size,
    limit: size,
    sortField: 'F12_10973',
    sortDirection: 'asc',
  };
}

/** The topics of the day, a page at a time; `received` counts those that nobody could read, too. */
export async function hotEventPage({ pageNum = 1, pageSize = 20 } = {}) {
  // This list has both languages in each record.
  const records = qelmListOf(await askResearch('hotEvent/list', hotEventQuery(pageNum, pageSize), {}));
  const events = records.map(toHotEvent).filter(({ id, title, summary }) => id && (title || summary));
  return { events, received: records.length };
}

export const listHotEvents = async (page?: Parameters<typeof hotEventPage>[0]): Promise<HotEvent[]> =>
  (await hotEventPage(page)).events;

export interface HotTopicDetail {
  id: string;
  title: string;
  content: string;
  summary: string;
  publishTime: string;
  source: string;
}

export async function getHotTopicDetail(topicId: string): Promise<HotTopicDetail> {
  const topic = bodyOf(await askResearch('home/hot-topic/detail', { id: topicId }));
  return {
    id: presentText(topic, 'id', 'topicId') || String(topicId),
    title: titleOf(topic),
    content: pickBilingualText(
      firstPresent(topic, 'content', 'detail', 'summary', 'abstract', 'description', 'reason'),
      firstPresent(topic, 'contentEn', 'summaryEn'),
    ),
    summary: pickBilingualText(firstPresent(topic, 'summary', 'abstract', 'description'), topic.summaryEn),
    publishTime: presentText(topic, 'publishTime', 'pubTime', 'time', 'updateTime'),
    source: presentText(topic, 'source', 'sourceName', 'mediaName'),
  };
}

export interface TopicResearch {
  id: string;
  meetingId: string;
  content: string;
  type: string;
  title: string;
  summary: string;
  publishTime: string;
  source: string;
}

/** Reports and news about a topic; none when they can't be had. */
export async function listTopicResearches({
  hotTopicId,
  sortType = '1',
}: {
  hotTopicId: string | number;
  sortType?: string;
}): Promise<TopicResearch[]> {
  const list = await askResearchList('home/hot-topic/related-researches', {
    hotTopicId: Number(hotTopicId),
    sortType: String(sortType) === '2' ? '2' : '1',
    source: 'news',
    topicSource: 'news',
  });
  return list
    .map((item) => ({
      id: presentText(item, 'id', 'reportId', 'newsId'),
      meetingId: presentText(item, 'meetingId', 'liveId', 'meetingCode'),
      content: htmlToPlainText(
        firstPresent(item, 'content', 'fullContent', 'description', 'summary', 'abstract'),
      ),
      type: presentText(
        item,
        'typeName',
        'categoryName',
        'newsTypeName',
        'infoTypeName',
        'contentType',
        'newsType',
        'infoType',
        'type',
      ),
      title: htmlToPlainText(firstPresent(item, 'title', 'name')),
      summary: htmlToPlainText(firstPresent(item, 'summary', 'abstract', 'content', 'description')),
      publishTime: filledText(
        item,
        'publishTime',
        'pubTime',
        'publishDate',
        'pubDate',
        'newsTime',
        'newsDate',
        'createTime',
        'releaseTime',
        'time',
        'updateTime',
      ),
      source: presentText(item, 'source', 'sourceName', 'orgName'),
    }))
    .filter(({ title, summary }) => title || summary);
}

export interface TopicBeneficiary {
  zoltCode: string;
  zoltName: string;
  changeRate: string;
  reason: string;
  /** "上游", "中游", "下游" or what else the service says. */
  chainPosition: string;
  chainName: string;
  chainSegment: string;
}

const CHAIN_POSITION_KEYS =
  'chainPosition position industryChainPosition industryChain industryChainType chainType chain stage streamType positionType category level type tag'.split(
    ' ',
  );
const CHAIN_NAME_KEYS =
  'chainName segmentName industryName sectorName subIndustryName businessName linkName chainSegment segment industry subPosition field productType productSegment'.split(
    ' ',
  );

const CHAIN_POSITIONS: Record<string, string> = {
  upstream: '上游',
  up: '上游',
  1: '上游',
  midstream: '中游',
  middle: '中游',
  mid: '中游',
  2: '中游',
  downstream: '下游',
  down: '下游',
  3: '下游',
};

const chainPositionOf = (value: string) => CHAIN_POSITIONS[value.toLowerCase()] ?? value;

/** The securities that gain from a topic; none when they can't be had. */
export async function listTopicBeneficiaries(topicId: string | number): Promise<TopicBeneficiary[]> {
  const list = await askResearchList('home/hot-topic/beneficiaries', { hotTopicId: Number(topicId) });
  return list
    .map((item) => ({
      zoltCode: presentText(item, 'zoltCode', 'code', 'f_001').toUpperCase(),
      zoltName: presentText(item, 'zoltName', 'name', 'f_002'),
      changeRate: presentText(item, 'changeRate', 'stockChangeRate', 'chg', 'pctChange'),
      reason: pickBilingualText(
        firstPresent(item, 'reason', 'desc', 'description', 'summary'),
        item.reasonEn,
      ),
      chainPosition: chainPositionOf(filledText(item, ...CHAIN_POSITION_KEYS)),
      chainName: filledText(item, ...CHAIN_NAME_KEYS),
      chainSegment: filledText(item, 'chainSegment', 'segment'),
    }))
    .filter(({ zoltCode }) => zoltCode);
}

/*
 * Answers what is known about one topic of the day: its text, the companies that gain from it, and
 * related research. The routes first turn the id into a topic with topicOf and refuse the request
 * if there is none. The topic's index then leads to its sector, whose members and name fill the
 * lists. Prices and times are taken at each request, so the same topic may read differently later.
 */
import { hotTopics } from '../../market/hotTopics';
import { beijingText } from '../../meetings/beijingClock';
import { quoteOf } from '../../market/prices';
import { findSecurity, sectorMembers } from '../../market/securities';
import { signedIn, type Service } from '../../service';

const done = (data: unknown) => ({ code: 0, success: true, message: '', data });
/**
 * Sent as a plain object, with the 400 in its body.
 */
const refused = (message: string) => ({ code: 400, success: false, message });

const FIRST_ID = 3001;
const HOUR = 3_600_000;

const topicOf = (id: unknown) => {
  // Ids are places in the list, shifted: 3001 is the first topic and 3002 the second. Text such as
  // '3001' works too. An id outside the list, or one that is no number, finds nothing and ends as
  // undefined. Moving a topic in the list changes its id.
  const topic = hotTopics[Number(id) - FIRST_ID];
  if (!topic) return undefined;
  const [index, title, titleEn, summary, summaryEn] = topic;
  return { index, title, titleEn, summary, summaryEn };
};
type Topic = NonNullable<ReturnType<typeof topicOf>>;

/** The service's systems write a place in the industry each in their own way. */
const places = [
  ['upstream', '原材料与设备'],
  ['2', '核心部件'],
  ['下游', '整机与应用'],
  ['4', '配套服务'],
];

function beneficiariesOf({ index, title, titleEn }: Topic) {
  return sectorMembers(index).map((security, row) => {
    const { close, previousClose } = quoteOf(security);
    // The places are dealt out in turn, so the fifth company starts again with the first. The
    // position comes in several notations, and a caller has to cope with all of them.
    const [chainPosition, chainName] = places[row % places.length];
    return {
      zoltCode: security.code,
      zoltName: security.name,
      changeRate: ((close / previousClose - 1) * 100).toFixed(2),
      chainPosition,
      chainName,
      reason: `${security.name}的${chainName}业务直接受益于“${title}”，订单与产能利用率有望提升。`,
      reasonEn: `${security.nameEn} gains directly: ${titleEn}.`,
    };
  });
}

const writtenAt = (hoursAgo: number) => beijingText(Date.now() - hoursAgo * HOUR).slice(0, 16);

/** One of each type, and one that is simply news; `heat` orders them otherwise than their time. */
function researchesOf({ index, title, summary }: Topic) {
  // If the index isn't among the securities, the topic's title stands in for the sector's name.
  const sector = findSecurity(index)?.name ?? title;
  // The order here is that of time, newest first: the map below dates the entries 2, 7, 12 and 17
  // hours back. By heat they run 920, 640, 310, 150, so the news item moves from second to first
  // and the comment from first to third. The row is part of the id, so moving an entry changes its
  // id.
  return [
    {
      typeName: '点评',
      title: `【点评】${title}：订单能见度提高`,
      source: '申港证券',
      content: `<p>${summary}</p><p>我们认为，${sector}的盈利预测仍有上调空间，关注中报验证。</p>`,
      heat: 310,
    },
    {
      typeName: '',
      title: `${title}，产业链公司回应投资者提问`,
      source: '财经早报',
      content: summary,
      heat: 920,
    },
    {
      typeName: '研报',
      title: `${sector}深度：景气向上，估值仍有空间`,
      source: '海通国际',
      content: `${summary}维持行业“强于大市”评级。`,
      heat: 640,
    },
    {
      typeName: '会议',
      title: `${sector}专家电话会`,
      source: '路演中心',
      content: '',
      meetingId: '1',
      heat: 150,
    },
  ].map(({ heat, ...item }, row) => ({
    ...item,
    id: `${index}-${row + 1}`,
    summary: item.content.replace(/<[^>]+>/g, ''),
    publishTime: writtenAt(2 + 5 * row),
    heat,
  }));
}

const BASE = '/api/assets/qelm/home/hot-topic';
type Fields = Record<string, unknown>;

/** What is known about one topic of the day. */
export const service: Service = {
  routes: {
    [`POST ${BASE}/detail`]: signedIn(({ body }) => {
      // The id goes back just as it came, as a number or as text.
      const { id } = Object(body) as Fields;
      const topic = topicOf(id);
      if (!topic) return refused('话题不存在');
      const { title, titleEn, summary, summaryEn } = topic;
      return done({
        id,
        title,
        titleEn,
        summary,
        summaryEn,
        content: `${summary}市场预计相关公司的订单将在未来两个季度陆续兑现，资金关注度明显提升。短期涨幅较大的标的波动可能加剧，仍需跟踪价格与库存的变化。`,
        contentEn: `${summaryEn} Orders are expected to turn into revenue over the next two quarters, and more money follows the theme. Shares that have already risen strongly may swing.`,
        publishTime: writtenAt(3),
        source: 'Orvex',
      });
    }),
    [`POST ${BASE}/beneficiaries`]: signedIn(({ body }) => {
      const topic = topicOf((Object(body) as Fields).hotTopicId);
      return topic ? done({ list: beneficiariesOf(topic) }) : refused('话题不存在');
    }),
    [`POST ${BASE}/related-researches`]: signedIn(({ body }) => {
      const { hotTopicId, sortType } = Object(body) as Fields;
      const topic = topicOf(hotTopicId);
      // The sort type must be the text '1' or '2'; the number 2 is refused as well.
      if (!topic || (sortType !== '1' && sortType !== '2')) return refused('参数有误');
      const list = researchesOf(topic);
      // '1' keeps the order of time. For '2' the sort works in place, which does no harm as
      // researchesOf builds a new list for each request.
      return done({ list: sortType === '2' ? list.sort((a, b) => b.heat - a.heat) : list });
    }),
  },
};

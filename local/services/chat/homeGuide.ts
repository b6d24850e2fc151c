/*
 * Offers today's topics on the home page, page by page. The table `topics` is turned once, on
 * loading, into the records that the client receives, and the route only cuts a page out of them.
 * Each record carries both languages, so the request names none.
 */
import { Reply, signedIn, type Service } from '../../service';

/** Keyword, topic and the three questions about it, each in Chinese and English. */
type Topic = [keyword: Pair, title: Pair, basic: Pair, cause: Pair, subject: Pair];
/**
 * Index 0 is Chinese and index 1 English; the mapping below relies on that order.
 */
type Pair = [zh: string, en: string];

/**
 * The order here is the order shown, and ids are counted from it, so a topic inserted in the
 * middle renumbers those after it.
 */
const topics: Topic[] = [
  [
    ['贵州茅台', 'Moutai'],
    ['白酒龙头批价企稳', 'Wholesale prices of premium liquor steady'],
    ['贵州茅台现在的估值贵不贵？', 'Is Kweichow Moutai expensive at today’s price?'],
    ['茅台批价企稳背后的原因是什么？', 'Why have Moutai wholesale prices steadied?'],
    ['哪些白酒股最受益于批价企稳？', 'Which liquor stocks gain most from steadier prices?'],
  ],
  [
    ['AI 算力', 'AI compute'],
    ['算力投资再提速', 'Spending on AI compute speeds up again'],
    ['AI 算力板块今天走势怎么看？', 'Why is the AI compute sector moving today?'],
    ['算力投资提速会怎样传导到上下游？', 'How does AI spending reach suppliers and customers?'],
    ['算力产业链里哪些公司业绩弹性最大？', 'Which AI supply chain companies have most upside?'],
  ],
  [
    ['宁德时代', 'CATL'],
    ['固态电池进展引关注', 'Solid-state batteries draw attention'],
    ['宁德时代和比亚迪，谁的基本面更强？', 'CATL or BYD: whose fundamentals are stronger?'],
    ['固态电池离量产还有多远？', 'How far are solid-state batteries from mass production?'],
    ['固态电池概念股有哪些？', 'Which companies work on solid-state batteries?'],
  ],
  [
    ['红利资产', 'Dividends'],
    ['低利率下的红利策略', 'Dividend strategies at low interest rates'],
    ['现在还适合买高股息的银行股吗？', 'Are high-dividend bank stocks still worth buying?'],
    ['红利资产为什么持续受到资金青睐？', 'Why does money keep flowing into dividend stocks?'],
    ['股息率最高的央企有哪些？', 'Which state-owned companies pay the highest dividends?'],
  ],
  [
    ['恒生科技', 'Hang Seng Tech'],
    ['南向资金持续流入港股', 'Southbound money keeps buying Hong Kong stocks'],
    ['南向资金这周买了哪些港股？', 'What did southbound investors buy in Hong Kong this week?'],
    ['南向资金为什么持续流入港股科技？', 'Why do mainland investors buy Hong Kong tech?'],
    ['腾讯和阿里，谁的估值更有吸引力？', 'Tencent or Alibaba: whose valuation is more attractive?'],
  ],
  [
    ['黄金', 'Gold'],
    ['金价高位震荡', 'Gold moves sideways near its high'],
    ['金价还会继续上涨吗？主要看哪些因素？', 'Will gold keep rising, and what drives it?'],
    ['金价与美元实际利率是什么关系？', 'How is gold linked to real US interest rates?'],
    ['黄金股和黄金 ETF 怎么选？', 'Gold miners or a gold ETF: how to choose?'],
  ],
  [
    ['创新药', 'New drugs'],
    ['创新药出海交易活跃', 'Chinese drug makers license out more'],
    ['恒瑞医药的创新药管线进展如何？', 'How is Jiangsu Hengrui’s drug pipeline doing?'],
    ['创新药出海为什么突然加速？', 'Why are licensing deals for new drugs speeding up?'],
    ['哪些创新药公司今年有望扭亏？', 'Which drug developers may turn a profit this year?'],
  ],
];

const hotWords = topics.map(([keyword, title, basic, cause, subject], index) => {
  // The three questions of a topic share this shape, and the position in the tuple decides whether
  // one becomes basic, cause or subject.
  const question = ([cnQuestion, enQuestion]: Pair) => ({ cnQuestion, enQuestion });
  return {
    id: index + 1,
    coreKeyword: keyword[0],
    enCoreKeyword: keyword[1],
    title: title[0],
    enTitle: title[1],
    summary: title[0],
    questions: { basic: question(basic), cause: question(cause), subject: question(subject) },
  };
});

/** What people ask about today. */
export const service: Service = {
  routes: {
    'GET /api/home-guide/hot-words': signedIn(({ query }) => {
      // A missing parameter becomes 0 and an unreadable one NaN.
      const [page, size] = [Number(query.get('page')), Number(query.get('pageSize'))];
      // Written as a negation so that NaN is refused too: every comparison with it is false, and
      // `page < 1` would let it pass.
      if (!(page >= 1 && size >= 1)) return new Reply(400, { code: 400, message: 'Pages count from 1.' });
      // Page 2 of size 3 slices from 3 to 6 and gives ids 4 to 6. Page 3 holds only the seventh
      // topic, and later pages are empty, with `total` still 7.
      const data = hotWords.slice((page - 1) * size, page * size);
      return { code: 0, success: true, data: { data, total: hotWords.length } };
    }),
  },
};

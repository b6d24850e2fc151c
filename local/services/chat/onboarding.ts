/*
 * Guides newcomers with kinds of work, starter questions for each and a finished answer to the
 * first question of a kind. `works` flattens the table `kinds`, and its `variantId` leads from the
 * list of questions to the dialogue route. That route has the answer written and then lays it out
 * with `shareExample`, so that it opens like any other share. Apart from this, `newcomers` decides
 * who is told that they have not asked anything yet.
 */
import { Reply, signedIn, type Service } from '../../service';
import { readPhone } from '../../world';
import { answerAhead } from './agent';
import { shareExample } from './chatData';

type Pair = [zh: string, en: string];

/** The first question of each kind is answered already. */
const kinds: [code: string, name: Pair, works: Pair[]][] = [
  [
    'fund',
    ['基金配置', 'Fund allocation'],
    [
      ['第一次买基金，适合选哪几类？', 'Which kinds of funds suit a first-time investor?'],
      ['结合当前市场，帮我配一个稳健的基金组合', 'Build me a conservative fund portfolio for today’s market'],
      [
        '近三年业绩最好的 10 只主动权益基金深度对比',
        'Compare the ten best active equity funds of three years',
      ],
    ],
  ],
  [
    'stock',
    ['个股分析', 'Stock analysis'],
    [
      ['贵州茅台最新一季的业绩怎么样？', 'How were Kweichow Moutai’s latest quarterly results?'],
      [
        '复盘半导体设备龙头最近 5 个交易日的走势',
        'Review semiconductor equipment leaders over five sessions',
      ],
      [
        '筛选市盈率低于 20 倍、三年营收持续增长的公司',
        'Find companies below 20 times earnings with growing sales',
      ],
    ],
  ],
  [
    'strategy',
    ['市场策略', 'Market strategy'],
    [
      ['今天 A 股哪些板块最强，为什么？', 'Which A-share sectors led today, and why?'],
      ['新能源车板块适合做波段吗？看哪些指标？', 'Which indicators help swing-trade new energy vehicles?'],
      ['沪深300 日线的技术形态怎么看？', 'What does the daily chart of the CSI 300 say?'],
    ],
  ],
  [
    'industry',
    ['产业链研究', 'Industry chain'],
    [
      ['光伏产业链有哪些环节？', 'What are the segments of the solar value chain?'],
      ['AI 算力产业链的瓶颈在哪里？', 'Where are the bottlenecks of the AI compute chain?'],
      ['写一份人形机器人产业链深度研究', 'Write an in-depth study of the humanoid robot chain'],
    ],
  ],
  [
    'commodity_fx',
    ['商品外汇', 'Commodities & FX'],
    [
      ['金价主要受哪些因素影响？', 'What drives the price of gold?'],
      ['美元指数走弱，对欧元和日元意味着什么？', 'What does a weaker dollar mean for the euro and the yen?'],
      ['写一份原油供需深度研究', 'Write an in-depth study of crude oil supply and demand'],
    ],
  ],
  [
    'data',
    ['数据查询', 'Data lookup'],
    [
      ['今天离岸人民币汇率是多少？', 'What is the offshore yuan rate today?'],
      ['对比中美近十年的 M2 增速', 'Compare M2 growth in China and the US over ten years'],
      ['近五年北向资金流向全景', 'Northbound money flows over five years'],
    ],
  ],
  [
    'macro_credit',
    ['宏观与信用', 'Macro & credit'],
    [
      ['最新 PMI 说明了什么？', 'What does the latest PMI tell us?'],
      ['从 CPI 和 PPI 看，经济处在什么阶段？', 'Which phase of the economy do CPI and PPI suggest?'],
      ['信用债违约风险深度研究', 'An in-depth study of default risk in credit bonds'],
    ],
  ],
];

/** Chat modes by depth: quick, agent, agent. */
const modes = [0, 12, 12];

/**
 * The id joins kind and depth: the third question of the second kind gets 10 * 2 + 2 + 1 = 23. Ids
 * stay distinct with up to ten questions per kind. `depth` also indexes `modes`, so a fourth
 * question needs a fourth mode.
 */
const works = kinds.flatMap(([typeCode, , questions], kind) =>
  questions.map((text, depth) => ({ typeCode, text, depth, variantId: 10 * (kind + 1) + depth + 1 })),
);

/**
 * Every language but "en", a missing one included, gives Chinese.
 */
const textIn = (query: URLSearchParams, [zh, en]: Pair) => (query.get('language') === 'en' ? en : zh);
const done = (data: unknown) => ({ code: 0, success: true, message: 'success', data });

/** Users who have never asked anything, with the guide they are shown. The seeded users know Orvex well. */
const newcomers = new Map<string, 'A' | 'B'>();

export const service: Service = {
  routes: {
    'GET /api/onboarding/newbie-popup': signedIn(({ query }, { userid }) => {
      // Removed before the group is read, so this very reply already treats the user as
      // experienced, and so do later ones.
      if (query.get('hasChatTask') === 'true') newcomers.delete(userid);
      const group = newcomers.get(userid) ?? null;
      return done({ hasChatTask: !group, isAbTest: !!group, abTestGroup: group });
    }),
    'GET /api/onboarding/work-types': signedIn(({ query }) =>
      done(
        kinds.map(([typeCode, name], position) => ({
          typeId: position + 1,
          typeCode,
          typeName: textIn(query, name),
          sortNo: 10 * (position + 1),
        })),
      ),
    ),
    'GET /api/onboarding/works': signedIn(({ query }) => {
      // An unknown or missing kind gives an empty list. `isRealtime` is false only for the first
      // question, the one with a finished answer.
      const items = works
        .filter(({ typeCode }) => typeCode === query.get('typeCode'))
        .map(({ typeCode, text, depth, variantId }) => ({
          variantId,
          variantKey: `${typeCode}:${depth}`,
          workCode: `${typeCode}_${depth}`,
          displayText: textIn(query, text),
          mode: modes[depth],
          isRealtime: depth > 0,
        }));
      return done({ items });
    }),
    'GET /api/onboarding/work-variants/:id/dialogue': signedIn(async ({ params, query, headers }) => {
      // The path parameter is text, so the number is compared as text. Only depth 0 qualifies: 21
      // opens a dialogue, 22 gets the 404.
      const work = works.find(({ variantId, depth }) => `${variantId}` === params.id && depth === 0);
      if (!work) return new Reply(404, { code: 404, message: 'Nobody has answered that yet.' });
      const title = textIn(query, work.text);
      // The language is part of the id, so guide-21-zh and guide-21-en are separate shares and
      // neither replaces the other.
      const shareId = `guide-${params.id}-${query.get('language') ?? 'zh'}`;
      const contextId = `context-${shareId}`;
      // The answer has to come first, because the share is made from its task id. Both calls get
      // the same context, which ties the answer to the conversation that is opened. Each request
      // lays the share out again under the same id.
      const taskId = await answerAhead(title, contextId, `http://${headers.host}`);
      shareExample(shareId, contextId, title, [taskId]);
      return done({ dialogue: { shareId, shareUrl: `http://${headers.host}/share/${shareId}` } });
    }),
    // Makes whoever is signed in a newcomer: {"group": "A"} or "B".
    'POST /local/newbie': ({ body }) => {
      const { group } = Object(body) as { group?: unknown };
      if (group !== 'A' && group !== 'B') return new Reply(400, { message: 'group is "A" or "B"' });
      // The route is not wrapped in `signedIn`, so the user comes from `readPhone`. Setting a
      // group again replaces the former one.
      newcomers.set(readPhone().user.userid, group);
      return new Reply(204);
    },
  },
  // Leaves no newcomers, so the popup route reports `hasChatTask` as true for everybody until a
  // group is set again.
  reset: () => newcomers.clear(),
};

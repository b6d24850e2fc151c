/*
 * Holds a fixed table of questions in Chinese and English and turns the entries of one kind into
 * the same shape the service delivers. OnboardingModal loads this module on demand, when a single
 * kind is being chosen and the service fails or returns nothing. With several kinds to choose from
 * it isn't asked, so a failure is shown there instead. The keys of the table have to match the
 * type codes exactly, or the kind ends up without built-in questions.
 */
import type { LocaleKey, OnboardingWork } from './onboardingApi';

/**
 * The order matters, since both are strings and swapping them would compile and show the wrong
 * language.
 */
type Texts = [zh: string, en: string];

/** Of each kind a quick question, an analysis and a piece of research, for when the service has none. */
const questions: Record<string, [key: string, workCode: string, texts: Texts][]> = {
  fund: [
    [
      'quick',
      'fund_beginner_types',
      ['第一次买基金，适合选哪几类？', 'Which kinds of funds suit a first-time investor?'],
    ],
    [
      'medium',
      'fund_stable_portfolio',
      ['结合当前市场，帮我配一个稳健的基金组合', 'Build me a conservative fund portfolio for today’s market'],
    ],
    [
      'deep',
      'fund_top10_active_equity',
      [
        '写一份近三年业绩最好的 10 只主动权益基金的对比报告',
        'Write a report on the ten best active equity funds of the last three years',
      ],
    ],
  ],
  stock: [
    [
      'earnings',
      'stock_quarterly_earnings',
      ['贵州茅台最新一季的业绩怎么样？', 'How were Kweichow Moutai’s latest quarterly results?'],
    ],
    [
      'review',
      'stock_5d_review',
      [
        '复盘半导体设备龙头最近 5 个交易日的走势',
        'Review the last five sessions of the leading semiconductor equipment shares',
      ],
    ],
    [
      'screen',
      'stock_value_growth_screen',
      [
        '筛选市盈率低于 20 倍、三年营收持续增长的公司',
        'Find companies below 20 times earnings whose sales have grown for three years',
      ],
    ],
  ],
  strategy: [
    [
      'review',
      'strategy_ashare_review',
      ['今天 A 股哪些板块最强，为什么？', 'Which A-share sectors led today, and why?'],
    ],
    [
      'swing',
      'strategy_nev_swing',
      ['新能源车板块做波段，该看哪些指标？', 'Which indicators help to swing-trade new energy vehicles?'],
    ],
    [
      'technical',
      'strategy_csi300_technicals',
      ['沪深300 日线的技术形态怎么看？', 'What does the daily chart of the CSI 300 say?'],
    ],
  ],
  industry: [
    [
      'quick',
      'industry_solar_basics',
      ['光伏产业链有哪些环节？', 'What are the segments of the solar value chain?'],
    ],
    [
      'medium',
      'industry_ai_compute',
      ['AI 算力产业链的瓶颈在哪里？', 'Where are the bottlenecks of the AI compute chain?'],
    ],
    [
      'deep',
      'industry_humanoid_robot',
      ['写一份人形机器人产业链的研究报告', 'Write a research report on the humanoid robot chain'],
    ],
  ],
  commodity_fx: [
    ['quick', 'fx_gold_drivers', ['金价主要受哪些因素影响？', 'What drives the price of gold?']],
    [
      'medium',
      'fx_dxy_impact',
      [
        '美联储议息之后，美元指数会怎样影响欧元和日元？',
        'After the Fed’s decision, what does the dollar index mean for the euro and the yen?',
      ],
    ],
    ['deep', 'commodity_crude_deep', ['写一份原油供需的研究报告', 'Write a research report on crude oil']],
  ],
  data: [
    [
      'quick',
      'data_cnh_rate',
      [
        '今天离岸人民币汇率是多少，走势如何？',
        'What is the offshore yuan rate today, and where is it heading?',
      ],
    ],
    [
      'medium',
      'data_m2_compare',
      ['对比中美近十年的 M2 增速', 'Compare ten years of M2 growth in China and the US'],
    ],
    [
      'deep',
      'data_northbound_flow',
      ['写一份近五年北向资金流向的研究报告', 'Write a research report on five years of northbound flows'],
    ],
  ],
  macro_credit: [
    [
      'quick',
      'macro_pmi_basics',
      ['最新 PMI 说明了什么？', 'What does the latest PMI say about the economy?'],
    ],
    [
      'medium',
      'macro_cpi_ppi_phase',
      ['从 CPI 和 PPI 看，经济处在什么阶段？', 'Which phase is the economy in, going by CPI and PPI?'],
    ],
    [
      'deep',
      'credit_default_risk',
      ['写一份信用债违约风险的研究报告', 'Write a research report on the default risk of credit bonds'],
    ],
  ],
};

/**
 * For 'fund' and 'EN' the first entry becomes variantKey 'fund:quick' with workCode
 * 'fund_beginner_types' and the English text; a locale other than 'EN' gets the Chinese one. An
 * unknown code gives an empty list. The variantKey marks the active question and serves as React
 * key, so the short keys within a kind must differ. As isRealtime is true, picking such a question
 * doesn't look for a prepared answer. NaN equals nothing, not even itself, so comparing these ids
 * with === never finds a match.
 */
export const getBuiltInWorks = (typeCode: string, localeKey: LocaleKey): OnboardingWork[] =>
  (questions[typeCode] ?? []).map(([key, workCode, [zh, en]]) => ({
    variantKey: `${typeCode}:${key}`,
    workCode,
    displayText: localeKey === 'EN' ? en : zh,
    mode: null,
    isRealtime: true,
    variantId: Number.NaN,
    variableId: Number.NaN,
  }));

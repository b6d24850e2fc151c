import { dice } from '../market/chance';

/** A paragraph or a line, in both languages. */
type Text = readonly [zh: string, en: string];

export interface WrittenMinute {
  title: Text;
  text: Text;
}

export interface SpokenLine {
  /** Seconds from the start. */
  at: number;
  speaker: Text;
  text: Text;
}

export interface WrittenDown {
  abstract: Text;
  minutes: WrittenMinute[];
  spoken: SpokenLine[];
  questions: readonly (readonly [question: Text, answer: Text])[];
}

const chair: Text = ['董事长 曾明', 'Zeng Ming, chairman'];
const finance: Text = ['财务总监 郑舒', 'Zheng Shu, CFO'];
const analyst: Text = ['分析师 周敏', 'Zhou Min, analyst'];

/** The film's 90 seconds; "单位盈利" stands three times in the minutes. */
const earningsCall: WrittenDown = {
  abstract: [
    '三季度出货量同比增长三成，单位盈利保持稳定，海外工厂明年投产。',
    'Shipments rose by a third; profit per unit is stable, and the plant abroad opens next year.',
  ],
  minutes: [
    {
      title: ['一、会议纪要', '1. Meeting minutes'],
      text: [
        '<p>三季度出货量同比增长 32%，其中储能占比升至 24%。</p><p>单位盈利环比持平，原材料降价已经传导给客户。</p>',
        '<p>Shipments grew by 32% over the year; storage now makes up 24%.</p><p>Profit per unit is flat: lower material costs have been passed on to customers.</p>',
      ],
    },
    {
      title: ['二、毛利率', '2. Gross margin'],
      text: [
        '<p>毛利率 26.1%，比上季度高 0.8 个百分点，主要来自储能和海外订单。</p><ul><li>动力电池 24.9%</li><li>储能系统 31.2%</li></ul><p>管理层认为单位盈利明年仍有提升空间。</p>',
        '<p>The gross margin is 26.1%, up 0.8 points, thanks to storage and orders from abroad.</p><ul><li>Vehicle batteries 24.9%</li><li>Storage systems 31.2%</li></ul><p>Management sees room for more profit per unit next year.</p>',
      ],
    },
    {
      title: ['三、产能与资本开支', '3. Capacity and investment'],
      text: [
        '<p>匈牙利工厂明年一季度投产，全年资本开支约 350 亿元。</p><p>扩产节奏以单位盈利为先，不追求份额。</p>',
        '<p>The plant in Hungary opens in the first quarter; investment is about 35 billion yuan.</p><p>Profit per unit comes before market share.</p>',
      ],
    },
  ],
  spoken: [
    {
      at: 0,
      speaker: chair,
      text: ['各位投资者下午好，欢迎参加业绩说明会。', 'Good afternoon, and welcome to our earnings call.'],
    },
    {
      at: 9,
      speaker: chair,
      text: ['三季度出货量同比增长百分之三十二。', 'Shipments grew by 32 percent over the year.'],
    },
    {
      at: 21,
      speaker: chair,
      text: ['储能业务的占比已经升到四分之一左右。', 'Storage now makes up about a quarter.'],
    },
    {
      at: 34,
      speaker: analyst,
      text: ['请问毛利率提升的主要原因是什么？', 'What is behind the higher gross margin?'],
    },
    {
      at: 47,
      speaker: finance,
      text: ['先看结构：海外订单比上季度多了一成。', 'First the mix: a tenth more orders from abroad.'],
    },
    {
      at: 63,
      speaker: finance,
      text: [
        '毛利率提升主要来自储能，大约贡献零点六个百分点。',
        'Most of the higher margin comes from storage, about 0.6 points.',
      ],
    },
    {
      at: 78,
      speaker: chair,
      text: [
        '匈牙利工厂明年一季度投产，谢谢大家。',
        'The plant in Hungary opens in the first quarter. Thank you.',
      ],
    },
  ],
  questions: [
    [
      ['碳酸锂价格反弹会不会影响盈利？', 'Does the rebound of lithium carbonate hurt profits?'],
      [
        '大部分合同与原材料价格联动，影响有限。',
        'Most contracts follow material prices, so the effect is small.',
      ],
    ],
    [
      ['储能订单的能见度如何？', 'How far ahead do storage orders reach?'],
      ['在手订单可以排到明年三季度。', 'Orders in hand reach to the third quarter of next year.'],
    ],
  ],
};

const POINTS: readonly Text[] = [
  [
    '需求端：订单环比改善，渠道库存处于低位。',
    'Demand: orders are better than last quarter, and channels hold little stock.',
  ],
  ['供给端：新增产能有限，价格有望企稳。', 'Supply: little capacity is being added, so prices may steady.'],
  [
    '政策面：下半年落地节奏加快，关注细则。',
    'Policy: measures come faster in the second half; watch the details.',
  ],
  ['估值处于近三年中枢以下，安全边际较高。', 'Valuations are below their three-year average.'],
  ['风险：海外需求放缓、汇率波动、原材料涨价。', 'Risks: slower demand abroad, currencies, material prices.'],
  ['嘉宾建议关注龙头公司的现金流和分红。', 'The speaker points to cash flow and dividends of the leaders.'],
];
const SECTIONS: readonly Text[] = [
  ['核心观点', 'Main points'],
  ['数据与证据', 'Figures'],
  ['风险提示', 'Risks'],
];

function ordinary(title: Text, speaker: Text): WrittenDown {
  const draw = dice(title[0]);
  const points = [...POINTS].sort(() => draw() - 0.5);
  return {
    abstract: [`${title[0]}：${points[0][0]}`, `${title[1]}: ${points[0][1]}`],
    minutes: SECTIONS.map((section, index) => ({
      title: section,
      text: [0, 1].map((language) =>
        points
          .slice(index * 2, index * 2 + 2)
          .map((point) => `<p>${point[language]}</p>`)
          .join(''),
      ) as unknown as Text,
    })),
    spoken: points.map((text, index) => ({ at: index * 14, speaker, text })),
    questions: [],
  };
}

/** What was said and noted; the earnings call by name has the fullest record. */
export const writtenDown = (title: Text, speaker: Text): WrittenDown =>
  title[0] === '宁德时代业绩说明会' ? earningsCall : ordinary(title, speaker);

export const digestOf = ({ minutes, abstract }: WrittenDown) => ({
  digestItems: minutes.map(({ title, text }) => ({
    subTitle: title[0],
    subTitleEn: title[1],
    text: text[0],
    textEn: text[1],
  })),
  abstract: abstract[0],
  abstractEn: abstract[1],
});

const clock = (seconds: number) =>
  `00:${String(Math.floor(seconds / 60)).padStart(2, '0')}:${String(seconds % 60).padStart(2, '0')}.000`;

/** The transcript as a file of captions. */
export const captionFile = ({ spoken }: WrittenDown, language: 0 | 1): string =>
  [
    'WEBVTT',
    ...spoken.map(
      ({ at, speaker, text }, index) =>
        `${clock(at)} --> ${clock(spoken[index + 1]?.at ?? at + 12)}\n<v ${speaker[language]}>${text[language]}</v>`,
    ),
  ].join('\n\n');

/**
 * agentId | name zh, en | fields zh | fields en | scenarios zh | scenarios en | what he or she can do, zh | en | hair, its colour, skin, clothes | glasses
 * One has no name yet. Lists are separated by "、" and ",".
 */
const rows = `
exp-macro|沈砚|Yan Shen|宏观政策、利率、汇率|Policy,Rates,Currencies|解读央行操作、判断大类资产方向、准备晨会观点|Reading central banks,Asset class views,Morning meeting notes|跟踪央行操作和关键数据，把政策变化翻译成对股、债、汇的影响。|Follows central banks and key data, and says what a change in policy does to shares, bonds and currencies.|short|#2b2a33|#f2c9a5|#0a5a6e|yes
exp-equity|顾清和|Qinghe Gu|基本面、财报、估值|Fundamentals,Earnings,Valuation|财报点评、同业比较、投委会底稿|Earnings reviews,Peer comparison,Investment committee papers|从利润表拆到现金流，用可比公司和现金流折现两种方法交叉验证估值。|Takes a company apart from revenue to cash flow, and checks its price against peers and discounted cash flows.|long|#3a2620|#f6d3b3|#3d4eb8|
exp-fund|许知夏|Zhixia Xu|公募基金、组合配置|Mutual funds,Portfolios|基金筛选、客户组合诊断|Fund screening,Client portfolio reviews|对比同类基金的收益来源、最大回撤和费率，提示风格漂移。|Compares where returns come from, how deep the losses went and what a fund costs, and warns of changing styles.|bun|#4a2d1f|#f4cba8|#8f4a20|
exp-bond|陆行舟|Xingzhou Lu|利率债、信用债、资金面|Rates,Credit,Liquidity|收益率曲线分析、发债主体排查|Yield curve analysis,Issuer checks|结合资金利率和发行节奏判断曲线形态，逐个排查发债主体的偿债能力。|Reads the curve from funding rates and supply, and checks each issuer’s ability to pay.|short|#17181c|#e8b88f|#2a6a44|
exp-hk|周以宁|Yining Zhou|港股、美股、科技|Hong Kong,United States,Technology|海外财报速读、回购跟踪|Overseas earnings,Buyback tracking|阅读英文财报和电话会，整理指引、回购和监管变化。|Reads reports and calls in English, and sorts out guidance, buybacks and regulation.|long|#151417|#f3c6a2|#7c3159|yes
exp-quant|何述|Shu He|因子、回测|Factors,Back-tests|策略验证、业绩归因|Strategy tests,Performance attribution|把交易想法写成可检验的规则，给出净值、回撤和因子暴露。|Writes ideas down as rules that can be tested, with returns, drawdowns and factor exposure.|short|#5b5a60|#efc39b|#574a34|yes
exp-risk|||合规、适当性|Compliance,Suitability|对客材料审阅|Client material reviews|对照销售适当性和宣传规定逐句检查，标出风险并给出替代说法。|Checks each sentence against the rules of suitability and advertising, and offers safer words.|bun|#26221f|#e9b991|#2c566e|
exp-meeting|江晚|Wan Jiang|会议纪要、待办跟进|Minutes,Follow-up|路演纪要、晨会待办|Roadshow minutes,Morning meeting tasks|区分结论、分歧和待办，标明负责人和时间。|Tells conclusions from open points and tasks, with names and dates.|long|#6a3d24|#f8d8bd|#6440a0|
`;

/**
 * In each pair Chinese comes first and English second; the code that fills the map relies on that
 * order.
 */
interface Person {
  /** In Chinese and in English. */
  nickNames: [string, string];
  fields: [string[], string[]];
  scenarios: [string[], string[]];
  capability: [string, string];
  face: Face;
}

/**
 * `hair` is a key of `hairBehind`; the three colours go into the SVG's `fill` attributes just as
 * the table has them.
 */
interface Face {
  hair: string;
  hairColour: string;
  skin: string;
  clothes: string;
  hasGlasses: boolean;
}

/**
 * Filled once, when the module loads. A second row with the same id would silently replace the
 * first.
 */
const people = new Map<string, Person>();
// `trim` takes off the line breaks just inside the backticks. Without it the first and last rows
// would be blank, and `fieldsZh.split` would throw on undefined.
for (const row of rows.trim().split('\n')) {
  // Cells count by position: nine of text, then the looks in `look`. A "|" within a text would
  // shift everything after it. English sentences may hold commas, as only the fields and scenarios
  // are split at them.
  const [id, zh, en, fieldsZh, fieldsEn, scenariosZh, scenariosEn, canZh, canEn, ...look] = row.split('|');
  // A row that ends in "|" still has a last cell, but not "yes", so that face gets no glasses.
  const [hair, hairColour, skin, clothes, glasses] = look;
  people.set(id, {
    nickNames: [zh, en],
    fields: [fieldsZh.split('、'), fieldsEn.split(',')],
    scenarios: [scenariosZh.split('、'), scenariosEn.split(',')],
    capability: [canZh, canEn],
    face: { hair, hairColour, skin, clothes, hasGlasses: glasses === 'yes' },
  });
}

/**
 * Undefined for an id that isn't in the table. Callers share the one object in the map, so a
 * change to it would show everywhere.
 */
export const personBehind = (agentId: string): Person | undefined => people.get(agentId);

/**
 * Drawn before the head, so only what sticks out is seen. Long hair spans x 22 to 58 and the head
 * 27 to 53, which leaves 5 units on either side. Short hair needs nothing here, since `drawFace`
 * gives every head the same hair on top.
 */
const hairBehind: Record<string, string> = {
  short: '',
  long: '<path d="M22 62V34a18 18 0 0 1 36 0v28z"/>',
  bun: '<circle cx="40" cy="13" r="7"/>',
};

/** Head and shoulders, before a colour of its own. */
export function drawFace({ hair, hairColour, skin, clothes, hasGlasses }: Face, ground: string): string {
  // The lenses share their centres with the eyes. With radius 4.5 the left one ends at x 38.5 and
  // the right one begins at 41.5, so the bridge is 3 long.
  const glasses =
    '<g fill="none" stroke="#2b2d33" stroke-width="1.5"><circle cx="34" cy="36" r="4.5"/>' +
    '<circle cx="46" cy="36" r="4.5"/><path d="M38.5 36h3"/></g>';
  // The order is the depth: SVG paints later shapes over earlier ones. The neck starts at y 48 and
  // the head, painted after it, reaches down to 52, so no gap shows. Shoulders cover the ends of
  // long hair, and glasses come last, over the eyes.
  return [
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80">',
    `<rect width="80" height="80" fill="${ground}"/>`,
    `<g fill="${hairColour}">${hairBehind[hair] ?? ''}</g>`,
    `<path d="M12 80c0-15 12-22 28-22s28 7 28 22z" fill="${clothes}"/>`,
    `<path d="M34 48h12v10a6 6 0 0 1-12 0z" fill="${skin}"/>`,
    `<ellipse cx="40" cy="36" rx="13" ry="16" fill="${skin}"/>`,
    `<path d="M26 35c-2-14 6-19 14-19s16 5 14 19c-2-6-5-9-9-10-6 2-14 2-19 10z" fill="${hairColour}"/>`,
    '<g fill="#2b2d33"><circle cx="34" cy="36" r="1.5"/><circle cx="46" cy="36" r="1.5"/></g>',
    '<path d="M36 44q4 3 8 0" fill="none" stroke="#a34c3f" stroke-width="1.5" stroke-linecap="round"/>',
    hasGlasses ? glasses : '',
    '</svg>',
  ].join('');
}

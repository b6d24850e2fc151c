/*
 * Turns one text table into the expert list, the team members in `colleagues` and the portraits.
 * The rows are split once on loading; the configs route adds to each row what `personBehind`
 * knows, in both languages. The agent id ties it all together: it finds the person, the further
 * questions and the picture, whose address is built from it and taken apart again by the picture
 * route.
 */
import { drawFace, personBehind } from '../../experts/people';
import { Reply, signedIn, type Service } from '../../service';

/** agentId | canonical name | zh: name, identity, description, example | en: the same | times used */
const rows = `
exp-macro|macro_strategist|宏观策略师|首席宏观研究员|解读政策、利率和汇率，给出大类资产的方向。|现在降准对银行股意味着什么？|Macro Strategist|Chief macro researcher|Reads policy, rates and currencies, and what they mean across asset classes.|What does a reserve cut mean for bank stocks?|18230
exp-equity|equity_analyst|个股分析师|A股基本面研究员|拆解财报和商业模式，判断估值是否合理。|宁德时代的毛利率还能守住吗？|Equity Analyst|Fundamental researcher|Takes reports and business models apart, and judges whether the price is fair.|Can CATL hold its gross margin?|25410
exp-fund|fund_advisor|基金顾问|公募基金研究员|比较基金的风格、回撤和费用，帮你搭配组合。|稳健型客户适合哪些红利基金？|Fund Advisor|Mutual fund researcher|Compares the style, drawdown and cost of funds, and helps you combine them.|Which dividend funds suit a cautious client?|9820
exp-bond|bond_trader|固收交易员|利率与信用债专家|跟踪资金面和曲线，评估信用风险。|十年期国债收益率下一步怎么走？|Bond Trader|Rates and credit expert|Follows liquidity and the curve, and weighs credit risk.|Where does the ten-year yield go next?|6140
exp-hk|hk_us_analyst|港美股分析师|海外市场研究员|覆盖港股和美股科技、消费与医药公司。|腾讯的回购能支撑股价多久？|Hong Kong and US Analyst|Overseas market researcher|Covers tech, consumer and healthcare names in Hong Kong and the US.|How long can Tencent's buybacks carry its price?|11360
exp-quant|quant_researcher|量化研究员|因子与回测专家|把你的想法写成规则并回测，说明它为什么有效。|回测低波红利策略近五年的表现|Quant Researcher|Factors and back-tests|Turns your idea into rules, tests them and explains why they work.|Back-test low-volatility dividends over five years|4790
exp-risk|compliance_officer|合规顾问|证券合规专家|检查对客材料和操作是否合规，给出修改建议。|这段产品介绍有没有合规风险？|Compliance Advisor|Securities compliance expert|Checks client material and conduct, and suggests better wording.|Is there a compliance risk in this product text?|3120
exp-meeting|meeting_expert|会议专家|会议纪要与跟进|听懂会议，整理纪要、待办和分歧。|总结这场会议的结论和待办|Meeting Expert|Minutes and follow-up|Understands a meeting and sorts out its minutes, tasks and open points.|Sum up the conclusions and tasks of this meeting|7450
`;

/**
 * Trimming removes the line breaks around the table, which would otherwise become empty experts.
 * Each row has eleven columns: id, canonical name, four Chinese texts, four English ones and the
 * count. Without the first two, the count is therefore `fields[8]`. A "|" inside a text would
 * shift everything after it.
 */
const experts = rows
  .trim()
  .split('\n')
  .map((row) => row.split('|'));

/** Those whom teams are made of, as a project lists its members. */
export const colleagues = experts.map(([code, canonicalName, name, , description]) => ({
  id: code,
  code,
  name: canonicalName,
  display_name: name,
  description,
  icon: `/api/v0/sk/agent/pictures/${code}.svg`,
}));

/** Further examples of the one who has many, in Chinese and in English. */
const moreQuestions: Record<string, [string, string][]> = {
  'exp-equity': [
    ['贵州茅台现在的估值贵不贵？', 'Is Kweichow Moutai expensive at this price?'],
    ['比亚迪的海外业务能贡献多少利润？', 'How much profit will BYD earn abroad?'],
    ['用三种方法给招商银行估值', 'Value China Merchants Bank in three ways'],
    ['这份季报里有哪些值得追问的地方？', 'What in this quarterly report deserves a question?'],
    ['中芯国际的折旧会拖累毛利多久？', 'How long will depreciation weigh on SMIC?'],
    ['写一份美的集团的多空推介', 'Write a long and short pitch on Midea'],
  ],
};

/**
 * `language` picks from the pairs, 0 for Chinese and 1 for English, and has to agree with the four
 * columns passed in. Without a person, the capability falls back to the description and the lists
 * are empty.
 */
function display(agentId: string, [name, identity, description, question]: string[], language: 0 | 1) {
  const person = personBehind(agentId);
  // The question from the table comes first. exp-equity ends up with seven, the other experts with
  // one.
  const questions = [question, ...(moreQuestions[agentId] ?? []).map((pair) => pair[language])];
  return {
    name,
    nickName: person?.nickNames[language] ?? '',
    identity,
    icon: `/api/v0/sk/agent/pictures/${agentId}.svg`,
    developer: 'Orvex',
    description,
    capability: person?.capability[language] ?? description,
    expertise: person?.fields[language] ?? [],
    scenarios: person?.scenarios[language] ?? [],
    link: questions.map((text) => ({ question: text, shareLink: '' })),
  };
}

/**
 * Matched to experts by row position, so moving a row changes the background of its portrait. A
 * ninth expert would need a ninth colour.
 */
const colours = ['#bfe6ee', '#ccd3f8', '#f3d5c0', '#c6e4d1', '#ecc9dc', '#e0d7c6', '#c5dae6', '#dccbee'];

export const service: Service = {
  routes: {
    'GET /api/v0/sk/agent/configs': signedIn(() => ({
      code: 0,
      success: true,
      data: experts.map(([agentId, name, ...fields]) => ({
        agentId,
        name,
        developer: 'Orvex',
        usageCount: Number(fields[8]),
        hasFeedback: false,
        displayFields: {
          zh_CN: display(agentId, fields.slice(0, 4), 0),
          en_US: display(agentId, fields.slice(4, 8), 1),
        },
      })),
    })),
    'GET /api/v0/sk/agent/pictures/:file': ({ params }) => {
      // The position serves twice, for the id and for the colour, so it is looked up instead of
      // the row itself.
      const position = experts.findIndex(([agentId]) => params.file === `${agentId}.svg`);
      // The check comes first because -1 would give no row to read an id from. An unknown file and
      // an expert without a person both end in 404.
      const person = position >= 0 && personBehind(experts[position][0]);
      return person
        ? new Reply(200, drawFace(person.face, colours[position]), { 'content-type': 'image/svg+xml' })
        : new Reply(404);
    },
  },
};

export type SkillGroup = 'created' | 'official' | 'community' | 'internal';

interface SkillRow {
  group: SkillGroup;
  category: string;
  nameCn: string;
  nameEn: string;
  descriptionCn: string;
  descriptionEn: string;
}

const rows = `
created|docs|晨会要点|Morning brief|汇总隔夜外盘、公告和研报，写成三分钟能讲完的晨会稿|Overnight markets, filings and research as a three-minute morning note
created|docs|客户持仓周报|Client holdings weekly|按客户持仓生成涨跌归因、事件提醒和下周关注|Attribution, events and next week's watch points for a client's holdings
created|trading|港股通异动提醒|Connect flow alert|找出南向资金连续三日净买入且放量的标的|Names with three days of southbound net buying on rising volume
official|equity|财报速读|Earnings brief|用一页纸读完一份财报：业绩、拆分、现金流和管理层口径|One page on a report: results, segments, cash flow and what management said
official|equity|同业对比|Peer comparison|对比同业公司的估值、增速和盈利质量|Valuation, growth and quality of earnings against peers
official|equity|公告解读|Filing reader|说明一份公告改变了什么、影响多大、还要看什么|What a filing changes, how much it matters and what to watch next
official|equity|估值模型|Valuation model|搭建三情景现金流折现模型，并导出可编辑的表格|A three-scenario DCF with an editable spreadsheet
official|docs|研报摘要|Research digest|把多篇研报的观点、分歧和目标价放进一张表|Views, disagreements and target prices of several reports in one table
official|screening|行业景气跟踪|Industry tracker|跟踪产量、价格和库存，判断行业景气方向|Output, prices and inventories, and where the industry is heading
official|fund|基金经理画像|Fund manager profile|梳理基金经理的风格、换手、能力圈和历史回撤|A manager's style, turnover, strengths and past drawdowns
official|fixed|可转债筛选|Convertible screen|按溢价率、剩余规模和信用评级筛选可转债|Convertible bonds by premium, remaining size and rating
official|macro|宏观数据点评|Macro data comment|解读最新宏观数据，并与市场预期比较|The latest macro release against expectations
official|general|问董秘|Questions for IR|针对一家公司拟定调研提纲和追问问题|An interview outline and follow-up questions for a company
community|equity|红利策略体检|Dividend check-up|检查分红的可持续性：现金流覆盖、负债和派息历史|Whether a dividend lasts: cash cover, debt and payout history
community|trading|龙虎榜复盘|Top-trader review|复盘龙虎榜席位的买卖风格和次日表现|How the day's most active desks traded, and what followed
community|fund|ETF 轮动|ETF rotation|按动量和拥挤度给行业 ETF 排序|Sector ETFs ranked by momentum and crowding
community|screening|打新日历|IPO calendar|列出本周新股、可比公司估值和申购建议|This week's IPOs with comparable valuations
community|equity|美股财报季|US earnings season|整理美股财报日程、预期和盘后反应|US earnings dates, estimates and after-hours moves
internal|docs|合规话术检查|Compliance wording|检查对客材料中的承诺收益、绝对化用语和缺失的风险提示|Promised returns, absolute claims and missing risk notes in client material
internal|fixed|尽调清单|Due diligence list|生成发债主体的尽职调查清单和所需文件|Due diligence steps and documents for a bond issuer
`;

export const skillTable: readonly SkillRow[] = rows
  .trim()
  .split('\n')
  .map((row) => {
    const [group, category, nameCn, nameEn, descriptionCn, descriptionEn] = row.split('|');
    return { group: group as SkillGroup, category, nameCn, nameEn, descriptionCn, descriptionEn };
  });

interface QuickPrompt {
  id: string;
  title: string;
  subtitle: string;
  tone: 'indigo' | 'violet' | 'sky' | 'amber' | 'teal' | 'rose';
  icon: string;
  prompt: string;
}

/** Chinese in every language, as what the expert is asked. */
export const HOLDINGS_QUICK_PROMPTS: QuickPrompt[] = [
  {
    id: 'daily_pnl_attribution',
    title: '今日盈亏归因',
    subtitle: '按个股、行业与因子拆解',
    tone: 'indigo',
    icon: '📈',
    prompt:
      '请基于我当前的全部持仓，分析今天组合涨跌的主要来源：按个股、行业和因子拆解收益贡献，列出主要的正贡献和负贡献标的，并结合今天重要的市场走势、公告和新闻说明原因。',
  },
  {
    id: 'daily_holdings_brief',
    title: '每日持仓简报',
    subtitle: '每天 17 点自动生成并出 PDF',
    tone: 'violet',
    icon: '📄',
    prompt: `请查询我当前的持仓，并创建一个每天 17:00 自动运行的“每日持仓简报”技能。简报分四个层次：
1. 组合总览：总市值、当日与累计盈亏、仓位水平；按持有的每个市场选取合适的基准指数，比较当日相对强弱并说明市场原因；单只证券、行业或币种占比超过阈值时给出集中度提示。
2. 个券异动：按涨跌幅排名；标出大涨大跌、成交量或换手率异常等情况；整理重要新闻；把每个异动归因到新闻、业绩、资金流向或市场整体波动；跟踪深度亏损的持仓，给出现价与成本的距离以及回本所需的涨幅。
3. 风险与事件：公告、财报日历、解禁、分红除权、评级变化，以及宏观、政策和汇率对多市场持仓的影响。
4. 决策提示（不给出具体买卖建议）：集中度超标时提示再平衡、减仓或分散的方向，并列出明天需要关注的事件和数据。
请安排多个子智能体分别负责以上维度，最后汇总成一份报告，以 PDF 文件交付。`,
  },
  {
    id: 'portfolio_risk_checkup',
    title: '组合风险体检',
    subtitle: '集中度、相关性与回撤风险',
    tone: 'sky',
    icon: '\u{1F6E1}\uFE0F',
    prompt:
      '请对我的持仓组合做一次健康与风险体检：分析个股与行业集中度、风格因子、市场风险、相关性、波动率和潜在回撤，判断组合是否健康，并指出主要的风险敞口及其来源。',
  },
  {
    id: 'holding_major_changes',
    title: '持仓重大变化',
    subtitle: '近 7 天公告、业绩与政策',
    tone: 'amber',
    icon: '\u26A0\uFE0F',
    prompt:
      '请扫描我全部持仓近 7 天的重要变化，包括公告、业绩、经营数据、监管、重大新闻和行业事件，按重要程度排序，说明每项变化可能如何影响基本面和估值，并为这项分析创建一个每周五 17:00 自动运行的技能。',
  },
  {
    id: 'future_event_calendar',
    title: '未来事件日历',
    subtitle: '未来 30 天事件并建提醒',
    tone: 'teal',
    icon: '📅',
    prompt:
      '请整理未来 30 天与我的持仓有关的重要事件，包括定期报告（年报、半年报、季报）、业绩预告和快报、分红、重大事项、股东大会、监管与行业事件；为这些事件创建提醒，在发生时推送相关消息；并让会议专家查找和订阅这些公司即将召开的业绩说明会。',
  },
  {
    id: 'fundamental_change_scan',
    title: '基本面变化扫描',
    subtitle: '环比财报、预期与估值分位',
    tone: 'rose',
    icon: '📊',
    prompt:
      '请对比我每只持仓最新一期与上一期的关键基本面：营收、利润、毛利率、现金流、负债、核心经营数据、近三个月分析师一致预期的变化，以及估值分位（当前 PE、PB 在自身近 52 周和同业中的位置），找出变化最大的公司，说明变化来自哪里、有什么值得关注。',
  },
];

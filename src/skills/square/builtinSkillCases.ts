import type { SkillCase } from './skillCases';

/** Examples for official skills that come without any of their own, by skill. Ids belong to the deployment. */
export const builtinSkillCases: Partial<Record<string, SkillCase>> = {
  '198000000000023757': {
    shareId: '6513270e-269e-4d37-b2a7-4de452e6b438',
    questionCn: '读一下贵州茅台最新的财报，它的投资价值如何？',
    questionEn: 'Read the latest results of Kweichow Moutai: is it worth owning?',
    answerCn:
      '核心结论：业绩增速放缓，但盈利质量仍在行业前列。收入增长主要来自直销和系列酒，毛利率保持稳定，经营现金流覆盖分红。估值低于五年中枢，投资价值取决于批价能否企稳。报告随后拆分了收入结构、费用和预收款的变化，并列出三项需要跟踪的指标。',
    answerEn:
      'In short: growth is slowing, the quality of earnings is still among the best of the industry. Revenue grew through direct sales and second labels, the gross margin held, and operating cash flow covers the dividend. The valuation stands below its five-year middle; what decides is whether wholesale prices settle.',
  },
  '198000000000031676': {
    shareId: 'd23f0824-128b-4f33-8c5c-7fd0a6a3a450',
    questionCn: '宁德时代和比亚迪，谁的基本面更好？',
    questionEn: 'CATL or BYD: which has the better fundamentals?',
    answerCn:
      '两家公司的优势不同。宁德时代的毛利率和研发强度更高，海外份额继续提升；比亚迪的收入增速更快，产业链自供降低了成本波动。按估值、成长、盈利质量和现金流四个维度逐项打分后，前者更适合看重盈利质量的组合，后者弹性更大。',
    answerEn:
      'Each leads in its own way. CATL has the higher gross margin and spends more on research, and its share abroad keeps rising; BYD grows faster and makes most parts itself, which steadies its costs. Scored on valuation, growth, quality of earnings and cash flow, the first suits a portfolio that wants quality.',
  },
  '198000000000039595': {
    shareId: '9531985d-5d9d-49f8-9818-e811892f902b',
    questionCn: '招商银行最近的公告改变了什么？',
    questionEn: 'What do the latest filings of China Merchants Bank change?',
    answerCn:
      '最近三十天的公告里，只有两份会影响估值：中期分红安排和资本工具发行。前者把派息节奏提前半年，后者补充了一级资本，短期摊薄有限。其余公告属于例行披露。报告逐份说明了影响的方向、大小和发生的时间，并给出接下来要看的两个日期。',
    answerEn:
      'Of the filings of the past thirty days only two matter for the valuation: the interim dividend and the issue of capital instruments. The first brings the payout forward by half a year, the second adds core capital with little dilution. All others are routine.',
  },
  '198000000000047514': {
    shareId: '36f675cc-81e7-4ef5-a8e2-5d940ed90475',
    questionCn: '美的集团现在值多少钱？',
    questionEn: 'What is Midea Group worth today?',
    answerCn:
      '在中性情景下，现金流折现得到的每股价值略高于现价，安全边际不足两成。结果对永续增长率和海外利润率最敏感：前者每变动半个百分点，估值变动约一成。报告给出乐观、中性、悲观三种情景的假设、敏感性表格，以及与可比公司倍数的交叉检验。',
    answerEn:
      'In the middle scenario discounted cash flow gives a value per share a little above the price, a margin of safety of less than a fifth. Terminal growth and margins abroad matter most: half a point of the former moves the value by about a tenth.',
  },
  '198000000000055433': {
    shareId: '6b0d549b-6f03-475a-9600-a35a099950d8',
    questionCn: '把近期的白酒研报整理成一份演示提纲',
    questionEn: 'Turn recent research on liquor into an outline for slides',
    answerCn:
      '演示共八页：先用一页给出结论，再依次说明需求、渠道库存、批价、公司分化、估值和风险，最后一页列出待讨论的问题。每页只放一个观点和一张图，数据出处写在页脚。三家机构对库存去化的时间判断不同，提纲把分歧单独列成一页。',
    answerEn:
      'Eight slides: the verdict first, then demand, stock in the channel, wholesale prices, how companies drift apart, valuation and risks, and open questions at the end. Each has one point and one chart, with its sources at the foot. Three brokers disagree on when stocks will have cleared.',
  },
  '198000000000063352': {
    shareId: '8d116ece-1738-47d9-bd9c-172411e20b8f',
    questionCn: '半导体行业回暖时，应该选哪些股票？',
    questionEn: 'Which stocks to pick when semiconductors recover?',
    answerCn:
      '景气处在回升早期：存储价格连续上涨，晶圆厂稼动率回到八成以上，渠道库存接近正常。历史上这个阶段设备和材料先行，设计公司随后。按订单能见度、估值分位和客户集中度筛选后，得到十只候选，并标出每只股票验证逻辑所需的下一个数据点。',
    answerEn:
      'The recovery is young: memory prices keep rising, fabs run at more than four fifths of capacity, and stock in the channel is close to normal. At this stage equipment and materials used to lead, and designers followed. Ten candidates remain after a screen by visible orders and valuation.',
  },
  '198000000000071271': {
    shareId: '90c192cf-d3ac-44af-8f21-ddb66cad4a26',
    questionCn: '对比两位管理消费基金的基金经理',
    questionEn: 'Compare two managers of consumer funds',
    answerCn:
      '两位经理的长期收益接近，路径却不同。第一位持股集中、换手低，回撤更深但修复更快；第二位分散持有，靠行业轮动控制波动。过去五年里，市场风格偏向大盘时前者占优。报告比较了任职以来的收益、回撤、持仓重合度和规模变化，供选择时参考。',
    answerEn:
      'Their returns over the years are close, their ways differ. The first holds few names for long: deeper drawdowns, quicker recoveries. The second spreads the money and rotates between industries to steady it. In years that favoured large companies the first came out ahead.',
  },
  '198000000000079190': {
    shareId: 'a170b338-3926-4059-b28c-105d1fb17c23',
    questionCn: '现在有哪些可转债适合买入？',
    questionEn: 'Which convertible bonds are worth buying now?',
    answerCn:
      '按价格、溢价率、剩余规模和信用评级四项条件筛选，全市场只剩十二只。整体估值处在历史中位偏上，因此优先选择溢价率低、正股有业绩支撑的品种，并回避临近强赎的个券。报告列出每只转债的关键条款、到期收益率和建议的买入区间。',
    answerEn:
      'Twelve remain after a screen by price, premium, remaining size and rating. The market as a whole is dearer than usual, so low premiums over sound companies come first, and bonds close to being called are left out. Terms, yields to maturity and prices to buy at are listed for each.',
  },
  '198000000000087109': {
    shareId: '0fd630f1-f29d-4da9-953f-48f1a09f76b5',
    questionCn: '最新的物价数据说明了什么？',
    questionEn: 'What do the latest price statistics tell?',
    answerCn:
      '总体价格温和，结构有分化：食品拖累减轻，服务价格连续回升，工业品出厂价格降幅收窄。数据略高于市场预期，但不足以改变宽松的政策取向。对资产的含义是：长端利率下行空间有限，必选消费的提价能力正在修复。报告附有分项贡献和历史对比。',
    answerEn:
      'Prices rise mildly, with differences beneath: food drags less, services have picked up for months, and producer prices fall more slowly. The figures came a little above expectations, not enough to change an easy policy. Long yields have little room left to fall.',
  },
  '198000000000095028': {
    shareId: '0cb1e29c-658c-4a14-95e6-0af593bd04cf',
    questionCn: '去比亚迪调研，应该问哪些问题？',
    questionEn: 'What to ask on a visit to BYD?',
    answerCn:
      '提纲按重要性排列，共十二个问题，前四个决定盈利预测：海外工厂的爬坡节奏、单车利润的变化、智能驾驶的成本分摊和经销商库存。每个问题都附上已知信息、希望得到的数字，以及对方回避时的追问方式。最后留出五分钟确认资本开支计划。',
    answerEn:
      'Twelve questions in order of weight. The first four decide the forecast: how fast the plants abroad ramp up, profit per car, who bears the cost of assisted driving, and stock at dealers. Each comes with what is known, the figure to get and a way to ask again.',
  },
  '198000000000150461': {
    shareId: '8e81973e-0bec-47b0-b898-d190f9ebdacc',
    questionCn: '一家城投公司发债前需要核查什么？',
    questionEn: 'What to check before a local financing vehicle issues a bond?',
    answerCn:
      '信用分析从三个层面展开：区域财力、平台地位和自身偿债能力。重点核查一年内到期债务、受限资产比例、对外担保和非标融资占比；现金短债比低于三成时需要补充增信。清单共二十六项，标明了所需文件、提供方和常见的缺漏。',
    answerEn:
      'The credit is looked at on three levels: the region’s means, the standing of the vehicle and its own ability to pay. Debt due within a year, pledged assets, guarantees and non-standard borrowing matter most; with cash below three tenths of short debt further support is needed.',
  },
};

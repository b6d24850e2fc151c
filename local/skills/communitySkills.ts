/** What colleagues have made and published: two ways of working for five subjects of each category. */
const rows = `
equity|银行,白酒,半导体,医药,新能源|Banks,Liquor,Semiconductors,Pharma,New energy|业绩前瞻:推算下季业绩区间，并列出和一致预期的差距,投资价值:从竞争格局、估值和股东回报三方面给出结论|earnings preview:A range for next quarter's results and how it differs from consensus,investment case:Competition, valuation and shareholder returns with a verdict
screening|高股息,小盘成长,低估值,国企改革,出海|High dividend,Small-cap growth,Low valuation,State-owned reform,Going abroad|选股:按财务和流动性条件筛出二十只股票,主题图谱:画出产业链并标出受益环节|stock screen:Twenty names by financials and liquidity,theme map:The supply chain and who gains from it
macro|美国,欧元区,日本,印度,东南亚|US,Euro area,Japan,India,Southeast Asia|利率展望:梳理央行表态和市场定价，给出三种路径,通胀拆解:把最新通胀拆成分项并判断黏性|rate outlook:What the central bank says and the market prices, in three paths,inflation breakdown:The latest print by component and how sticky each is
technical|均线,量价,缺口,形态,波动率|Moving average,Volume,Gap,Pattern,Volatility|信号扫描:找出今天出现信号的股票并附图,历史胜率:统计同类信号过去三年的胜率和盈亏比|signal scan:Names with a signal today, each with its chart,hit rate:How often the signal paid over three years
quant|动量,价值,质量,低波,红利|Momentum,Value,Quality,Low volatility,Dividend|因子检验:分组回测并检查换手和行业暴露,拥挤度监控:用估值价差和成交占比衡量拥挤|factor test:Grouped back-test with turnover and industry exposure,crowding watch:Crowding by valuation spread and share of turnover
trading|开盘,尾盘,财报日,除权日,北向资金|Opening,Closing,Earnings day,Ex-dividend day,Northbound|交易计划:写出触发条件、仓位和止损,成交复盘:对照计划检查每一笔成交|trading plan:Triggers, size and stops,trade review:Every fill against the plan
fixed|国债,城投债,金融债,可转债,美元债|Treasury,Municipal,Financial,Convertible,Dollar bond|利差分析:比较历史分位并指出性价比高的期限,久期建议:结合资金面和供给给出久期区间|spread analysis:Where spreads stand in their history and which tenor pays,duration view:A range for duration from funding and supply
options|上证50,沪深300,中证500,中证1000,个股|SSE 50,CSI 300,CSI 500,CSI 1000,Single-stock|波动率曲面:画出隐含波动率并标出偏贵的合约,备兑策略:挑选行权价并测算年化收益|volatility surface:Implied volatility with the dear contracts marked,covered call:A strike and its yearly yield
fund|债券基金,指数基金,主动权益,量化基金,QDII|Bond fund,Index fund,Active equity,Quant fund,QDII|横向对比:比较业绩、回撤、费率和规模,持仓穿透:合并持仓并找出重叠|comparison:Returns, drawdowns, fees and size side by side,look-through:Combined holdings and their overlap
risk|组合,行业,汇率,流动性,信用|Portfolio,Industry,Currency,Liquidity,Credit|压力测试:在五种情景下估算损失,风险预警:列出超过阈值的指标和处理建议|stress test:Losses in five scenarios,early warning:Measures above their limits and what to do
docs|周报,月报,路演,年报,调研纪要|Weekly,Monthly,Roadshow,Annual report,Visit notes|排版:按公司模板排好标题、图表和脚注,提炼:压缩成一页并保留数字出处|layout:Headings, charts and footnotes by the house template,digest:One page that keeps the source of each number
general|会议,邮件,日程,翻译,表格|Meeting,Mail,Calendar,Translation,Spreadsheet|助手:把零散材料整理成可以直接发送的文字,模板:生成可反复使用的结构|assistant:Loose notes turned into text that can be sent,template:A structure to use again and again
`;

export interface CommunityRow {
  category: string;
  nameCn: string;
  nameEn: string;
  descriptionCn: string;
  descriptionEn: string;
}

const methodsOf = (text: string) => text.split(/,(?=[^,:]+:)/).map((method) => method.split(':'));

/** One of each category after the other, so that the first page shows all kinds. */
export const communitySkills: readonly CommunityRow[] = rows
  .trim()
  .split('\n')
  .flatMap((row) => {
    const [category, subjectsCn, subjectsEn, methodsCn, methodsEn] = row.split('|');
    const [zh, en] = [methodsOf(methodsCn), methodsOf(methodsEn)];
    const english = subjectsEn.split(',');
    return subjectsCn.split(',').flatMap((subject, place) =>
      zh.map(([method, what], kind) => ({
        rank: place * zh.length + kind,
        category,
        nameCn: `${subject}${method}`,
        nameEn: `${english[place]} ${en[kind][0]}`,
        descriptionCn: what,
        descriptionEn: en[kind][1],
      })),
    );
  })
  .sort((a, b) => a.rank - b.rank)
  .map(({ rank: _rank, ...row }) => row);

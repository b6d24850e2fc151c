/** Conversations that anybody may open from the page of a skill, by the id of their share. */
export const sharedCases: readonly { shareId: string; questionCn: string; questionEn: string }[] = [
  {
    shareId: '6513270e-269e-4d37-b2a7-4de452e6b438',
    questionCn: '读一下贵州茅台最新的财报，它的投资价值如何？',
    questionEn: 'Read the latest results of Kweichow Moutai: is it worth owning?',
  },
  {
    shareId: 'd23f0824-128b-4f33-8c5c-7fd0a6a3a450',
    questionCn: '宁德时代和比亚迪，谁的基本面更好？',
    questionEn: 'CATL or BYD: which has the better fundamentals?',
  },
  {
    shareId: '9531985d-5d9d-49f8-9818-e811892f902b',
    questionCn: '招商银行最近的公告改变了什么？',
    questionEn: 'What do the latest filings of China Merchants Bank change?',
  },
  {
    shareId: '36f675cc-81e7-4ef5-a8e2-5d940ed90475',
    questionCn: '美的集团现在值多少钱？',
    questionEn: 'What is Midea Group worth today?',
  },
  {
    shareId: '6b0d549b-6f03-475a-9600-a35a099950d8',
    questionCn: '把近期的白酒研报整理成一份演示提纲',
    questionEn: 'Turn recent research on liquor into an outline for slides',
  },
  {
    shareId: '8d116ece-1738-47d9-bd9c-172411e20b8f',
    questionCn: '半导体行业回暖时，应该选哪些股票？',
    questionEn: 'Which stocks to pick when semiconductors recover?',
  },
  {
    shareId: '90c192cf-d3ac-44af-8f21-ddb66cad4a26',
    questionCn: '对比两位管理消费基金的基金经理',
    questionEn: 'Compare two managers of consumer funds',
  },
  {
    shareId: 'a170b338-3926-4059-b28c-105d1fb17c23',
    questionCn: '现在有哪些可转债适合买入？',
    questionEn: 'Which convertible bonds are worth buying now?',
  },
  {
    shareId: '0fd630f1-f29d-4da9-953f-48f1a09f76b5',
    questionCn: '最新的物价数据说明了什么？',
    questionEn: 'What do the latest price statistics tell?',
  },
  {
    shareId: '0cb1e29c-658c-4a14-95e6-0af593bd04cf',
    questionCn: '去比亚迪调研，应该问哪些问题？',
    questionEn: 'What to ask on a visit to BYD?',
  },
  {
    shareId: '8e81973e-0bec-47b0-b898-d190f9ebdacc',
    questionCn: '一家城投公司发债前需要核查什么？',
    questionEn: 'What to check before a local financing vehicle issues a bond?',
  },
];

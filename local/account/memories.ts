import { userRecord } from './userRecords';

/** What the assistant has written down about somebody. */
interface Memory {
  /** Within the user's own folder. */
  path: string;
  category?: string;
  /** Markdown. */
  content: string;
}

const SEEDED: Memory[] = [
  {
    path: 'profile.md',
    content:
      '# 林悦\n\n- 一家公募基金的**消费行业研究员**，从业 8 年\n- 早上 8:30 开晨会，习惯先看[隔夜要闻](https://news.example/overnight)\n- 写给基金经理的结论不超过三句话，数据要注明出处和日期\n- 关注估值与现金流多于短期股价，不做短线',
  },
  {
    path: 'preferences/报告格式.md',
    content:
      '1. 先结论，后理由\n2. 金额用**亿元**，保留一位小数\n3. 对比表最多五列，手机上要看得全\n\n| 项目 | 写法 |\n| --- | --- |\n| 涨跌幅 | +1.2% |\n| 市值 | 15,200 亿元 |',
  },
  {
    path: 'preferences/语言.md',
    content: '用中文回答；公司和产品的英文名保留原文。',
  },
  {
    path: 'entities/贵州茅台.md',
    content: '**贵州茅台**（600519.SH）：重点跟踪。关心批价、直销占比和分红率，每个季度更新一次模型。',
  },
  {
    path: 'events/2026-09-策略会.md',
    content: '9 月的策略会上要讲《白酒去库存到了哪一步》，需要渠道调研的照片和三张图。',
  },
  { path: 'notes/调研提纲.md', content: '- 渠道库存有几个月\n- 经销商的现金流\n- 中秋动销与去年相比' },
  { path: 'misc/其他.md', content: '出差时多在高铁上看消息，回答短一些。' },
];

/** By user id, the newest last. */
const memories = new Map<string, Memory[]>();

export function resetMemories(): void {
  memories.clear();
  memories.set(
    '100238',
    SEEDED.map((memory) => ({ ...memory })),
  );
}

resetMemories();

export const memoriesOf = (userId: string): readonly Memory[] => memories.get(userId) ?? [];

/** Writes down what the user wants kept. False where the user lets nothing be remembered. */
export function remember(userId: string, text: string): boolean {
  if (!userRecord(userId)?.memorySwitch) return false;
  const path = `preferences/${text.replace(/[\\/]/g, ' ').slice(0, 20)}.md`;
  forget(userId, path);
  memories.set(userId, [...memoriesOf(userId), { path, content: text }]);
  return true;
}

/** False when there is no such memory. */
export function forget(userId: string, path: string): boolean {
  const left = memoriesOf(userId).filter((memory) => memory.path !== path);
  const isKnown = left.length < memoriesOf(userId).length;
  memories.set(userId, left);
  return isKnown;
}

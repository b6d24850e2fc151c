/*
 * Holds a fixed list of channels and, in memory, the channel ids that each user has subscribed to
 * or wished for. A user's home splits the list into the channels he has and a few that he lacks.
 * The starting state is set once on loading and can be restored by the same reset.
 */
import { users } from '../world';

interface Channel {
  channelId: string;
  channelIdentity: string;
  channelType: 'WECHAT';
  channelName: string;
  channelDesc: string;
  /** Whether the agent can read it already. */
  collected: boolean;
}

/**
 * Both ids come from the position: 0 gives "mp-1001" and "gh_1500003". A changed position
 * therefore breaks ids already stored, including those in the reset.
 */
const channel = (position: number, name: string, description: string, collected = true): Channel => ({
  channelId: `mp-${1001 + position}`,
  channelIdentity: `gh_${(7_340_033 * (position + 3)).toString(16)}`,
  channelType: 'WECHAT',
  channelName: name,
  channelDesc: description,
  collected,
});

export const channels: readonly Channel[] = [
  channel(0, '宏观周记', '每周一篇，讲清增长、通胀和政策'),
  channel(1, '债市晨读', '开盘前的利率、资金面和信用要闻'),
  channel(2, '消费观察笔记', '从货架和财报看消费公司的变化'),
  channel(3, '新能源产业链', '电池、光伏和储能的价格与排产'),
  channel(4, '半导体拆解', '把芯片公司的产品和订单讲明白'),
  channel(5, '医药投研手记', '临床进展、集采和创新药估值'),
  channel(6, '基金经理说', '基金季报里的观点和调仓'),
  channel(7, '港股夜话', '收盘之后聊聊南向资金', false),
  channel(8, '小盘股研究', '冷门公司的实地调研', false),
];

const RECOMMENDED = 5;
const subscriptions = new Map<string, Set<string>>();
const wishes = new Map<string, Set<string>>();

export function resetChannels(): void {
  subscriptions.clear();
  wishes.clear();
  subscriptions.set(users[0].userid, new Set(['mp-1001', 'mp-1002']));
}

resetChannels();

/**
 * A new set is stored before it is returned, so what a caller adds to it lasts until the next
 * reset.
 */
function own(shelf: Map<string, Set<string>>, userId: string): Set<string> {
  const ids = shelf.get(userId) ?? new Set<string>();
  shelf.set(userId, ids);
  return ids;
}

export const subscribed = (userId: string) => own(subscriptions, userId);
export const wished = (userId: string) => own(wishes, userId);

/**
 * Subscribed channels drop out before the cut. A user with the first two is offered the third to
 * the seventh.
 */
export function homeOf(userId: string) {
  const ids = subscribed(userId);
  return {
    subscriptions: channels.filter(({ channelId }) => ids.has(channelId)),
    recommendations: channels.filter(({ channelId }) => !ids.has(channelId)).slice(0, RECOMMENDED),
  };
}

import { contactsOf } from '../../../links/contacts';
import { findSecurity } from '../../../market/securities';
import { beijingTime } from '../../../meetings/beijingClock';
import { recordsOf, RELATIONS } from '../../../meetings/MeetingBook';
import { firstWatchlist } from '../../../services/market/watchlists';
import { SHANGHAI } from '../../../tasks/taskBook';
import { users } from '../../../world';
import { balanceOf } from '../../ledger';
import type { Question } from '../../Question';
import { comparison } from '../../writing/analysis';
import { nameOf, percentText, ranked, wording } from '../../writing/facts';
import { table } from '../../writing/pen';

export const WATCHLIST_WORDS = /自选|\bwatch-?list\b/i;

export function watchlistText({ userId, language }: Question): string {
  const say = wording(language);
  const known = firstWatchlist(userId).flatMap((code) => findSecurity(code) ?? []);
  if (!known.length)
    return say(
      '你的自选还是空的。在「投资」里搜索一只证券，点星号就能加进来。',
      'Your watchlist is empty. Search a security under “Investments” and tap its star to add it.',
    );
  const list = ranked(known);
  const rising = list.filter(({ changePercent }) => changePercent > 0).length;
  const [best, worst] = [list[0], list.at(-1)!].map(
    ({ security, changePercent }) => `${nameOf(security, language)} ${percentText(changePercent)}`,
  );
  const { head, rows } = comparison(
    list.map(({ security }) => security),
    language,
  );
  return [
    say(
      `你的自选里有 **${list.length} 只**，今天 ${rising} 只上涨。最强的是 **${best}**，最弱的是 **${worst}**。`,
      `Of the **${list.length}** on your watchlist, ${rising} are up today. Strongest: **${best}**; weakest: **${worst}**.`,
    ),
    table(head, rows),
  ].join('\n\n');
}

export const POINTS_WORDS =
  /(?:我|剩|还有|多少).{0,6}积分|积分.{0,4}(?:余额|还剩|剩|多少)|\b(?:my|how many) (?:points|credits)\b/i;

export function pointsText({ userId, language }: Question): string {
  const left = balanceOf(userId).toLocaleString('en-US');
  return wording(language)(
    `你还有 **${left} 积分**，这次提问已经算在内。明细在「我的」的「我的积分」里。`,
    `You have **${left} points** left, this question included. “Me”, “My points” shows where they went.`,
  );
}

export const MEETINGS_WORDS =
  /(?:我的|我有|今天|明天|本周|接下来).{0,8}会议|我(?:今天|明天|本周|接下来).{0,6}会|\bmy (?:\w+ ){0,4}meetings?\b|\bmeetings? .{0,12}\b(?:do|have) I\b|\b(?:do I have|have I) (?:any |a )?meetings?\b|\bnext meeting\b/i;

/** Those of today and to come, the next one first; else the last ones. */
export function meetingsText({ userId, language, text }: Question): string {
  const say = wording(language);
  const day = /明天|\btomorrow\b/i.test(text) ? 1 : 0;
  const when = say(['今天', '明天'][day], ['today', 'tomorrow'][day]);
  const all = recordsOf(userId)
    .filter(({ relationType }) => relationType !== RELATIONS.recording)
    .sort((a, b) => a.startAt - b.startAt);
  const coming = all.filter(({ startAt }) => startAt >= beijingTime(0, 0));
  const count = coming.filter(
    ({ startAt }) => startAt >= beijingTime(day, 0) && startAt < beijingTime(day + 1, 0),
  ).length;
  const options = { timeZone: SHANGHAI, dateStyle: 'medium', timeStyle: 'short' } as const;
  const shown = coming.length ? coming : all.slice(-3).reverse();
  return [
    count
      ? say(
          `你${when}有 **${count} 场会议**。`,
          `You have **${count}** ${count > 1 ? 'meetings' : 'meeting'} ${when}.`,
        )
      : say(`你${when}没有会议。`, `You have no meetings ${when}.`),
    ...(shown.length
      ? [coming.length ? say('已经安排的：', 'On your list:') : say('最近的几场：', 'The latest ones:')]
      : []),
    shown
      .map(({ title, titleEn, startAt }) => {
        const time = new Date(startAt).toLocaleString(say('zh-CN', 'en-GB'), options);
        return `- ${time}${say('：', ': ')}**${say(title, titleEn)}**`;
      })
      .join('\n'),
  ]
    .join('\n\n')
    .trim();
}

export const CLIENTS_WORDS =
  /我的?客户(?:有|都|是|列表|谁|最近|哪|们|在|，|。|？|\?|$)|(?:哪些|几个|多少)客户|\b(?:my|which|how many) clients\b/i;

export function clientsText({ userId, language }: Question): string {
  const say = wording(language);
  const advisor = users.find(({ userid }) => userid === userId);
  const contacts = advisor ? contactsOf(advisor, 'advisor') : [];
  if (!contacts.length)
    return say(
      '你还没有客户。在「拓客服务」里分享一份素材，打开它的人就会出现在「客户动态」里。',
      'You have no clients yet. Share a creative under “Workspace”; whoever opens it appears under “Client interactions”.',
    );
  const names = contacts.slice(0, 10).map(({ client, remarks, visits, bindings }) => {
    const read = say(`读了 ${visits.length} 个页面`, `pages read: ${visits.length}`);
    const asked = say(`问过 ${bindings.length} 次`, `conversations: ${bindings.length}`);
    return `- **${remarks.USER || client.name}**${say('：', ': ')}${read}${say('，', ', ')}${asked}`;
  });
  return [
    say(
      `你有 **${contacts.length} 位客户**。`,
      `You have **${contacts.length}** ${contacts.length > 1 ? 'clients' : 'client'}.`,
    ),
    names.join('\n'),
    ...(contacts.length > names.length
      ? [say('其余的在「客户动态」里。', 'The others are under “Client interactions”.')]
      : []),
  ].join('\n\n');
}

import type { ValuedPosition } from '../../../market/Ledger';
import { documentsOf } from '../../../market/securityDocuments';
import { mainPortfolio } from '../../../services/market/portfolios';
import { findNames } from '../../names';
import type { Question } from '../../Question';
import { nameOf, percentText, priceText, sumText, wording, type Language } from '../../writing/facts';
import { table } from '../../writing/pen';

export const PORTFOLIO_WORDS =
  /我(?:的|所有|全部|当前|现在|目前|每只)*(?:持仓|仓位|投资组合|组合|股票|基金|资产|现金|收益|盈亏|成本)|我.{0,3}哪.{0,2}(?:股票|基金|持仓)|我(?:还|现在)?有多少现金|我(?:现在|目前|今天|昨天|一共|总共|到底|有没有|是否|是不是|还|都|最)*(?:持有|重仓|赚|亏)|\bmy (?:\w+ ){0,2}(?:portfolio|holdings?|positions?|stocks|shares|funds|investments?|gains?|loss(?:es)?|profits?|returns?)\b|\b(?:do|did|have|am) I (?:still |already )?(?:own|hold|make|made|lose|lost|earn|earned|gain|gained|up|down)\b|\b(?:shares|cash)\b.{0,30}\bI have\b|\bmy cash\b/i;

/** Others, such as an index, are what one compares with. */
const HELD = /^(cn|hk|us|fund|money|etf.*)$/;

const signed = (amount: number) => {
  const text = Math.abs(amount).toLocaleString('en-US', { maximumFractionDigits: 0 });
  return `${amount < 0 ? '-' : '+'}${text}`;
};

function positionText(position: ValuedPosition, language: Language): string {
  const { security, quantity, paid, price, value, dayIncome, floatIncome, weight } = position;
  const name = nameOf(security, language);
  const count = quantity.toLocaleString('en-US');
  const [cost, now] = [paid / quantity, price].map((each) => priceText(security, each, language));
  const gain = percentText((price / (paid / quantity) - 1) * 100);
  const share = `${(weight * 100).toFixed(1)}%`;
  return wording(language)(
    `你持有 **${count} 股${name}**，成本 ${cost}，现价 ${now}，市值 ${sumText(value, language)}元，占组合 ${share}。累计 **${signed(floatIncome)} 元**（${gain}），今日 ${signed(dayIncome)} 元。`,
    `You hold **${count} shares of ${name}**, bought at ${cost}, now at ${now}: CNY ${sumText(value, language)}, ${share} of your portfolio. That is **CNY ${signed(floatIncome)}** since you bought (${gain}) and ${signed(dayIncome)} today.`,
  );
}

export const HOLDINGS_NEWS_WORDS =
  /持仓.{0,8}(?:新闻|公告|消息|资讯)|\b(?:news|announcements)\b.{0,12}\bmy (?:portfolio|holdings|positions|stocks|shares)\b/i;

const NEWS_OF = 8;

/** The latest announcement of each of the largest holdings, in the words of its publisher. */
export function holdingsNewsText(question: Question): string {
  const { userId, language } = question;
  const positions = mainPortfolio(userId)?.value.positions ?? [];
  if (!positions.length) return portfolioText(question);
  const latest = [...positions]
    .sort((a, b) => b.value - a.value)
    .slice(0, NEWS_OF)
    .flatMap(({ security }) => {
      const notice = documentsOf(security.code, 'NA').at(-1);
      return notice ? { ...notice, security } : [];
    })
    .sort((a, b) => (a.date < b.date ? 1 : -1));
  return [
    wording(language)('持仓里最近的公告：', 'The latest announcements on your holdings:'),
    latest
      .map(({ security, date, title }) => {
        const day = date.replace(/^(....)(..)(..).*/, '$1-$2-$3');
        return `- ${day} **${nameOf(security, language)}** ${title.replace(security.name, '')}`;
      })
      .join('\n'),
  ].join('\n\n');
}

/** All that the reader holds, or the one holding that he asks for. */
export function portfolioText({ userId, language, text }: Question): string {
  const say = wording(language);
  const portfolio = mainPortfolio(userId);
  if (!portfolio?.value.positions.length)
    return say(
      '你还没有记录持仓。在「投资」的「持仓」里添加后，我就能替你盯着它。',
      'You have no holdings on record. Add them under “Investments”, “Holdings”, and I can watch them for you.',
    );
  const { name, value } = portfolio;
  const named = findNames(text).filter(({ security }) => HELD.test(security.kind));
  const asked = new Set(named.map(({ security }) => security));
  if (asked.size)
    return [...asked]
      .map((security) => {
        const position = value.positions.find((one) => one.security === security);
        if (position) return positionText(position, language);
        const itsName = nameOf(security, language);
        return say(`「${name}」里没有${itsName}。`, `There is no ${itsName} in “${name}”.`);
      })
      .join('\n\n');

  const positions = [...value.positions].sort((a, b) => b.value - a.value);
  const byDay = [...positions].sort((a, b) => b.dayIncome - a.dayIncome);
  const byGain = [...positions].sort((a, b) => b.floatIncome - a.floatIncome);
  const [largest, best, worst, winner, loser] = [
    positions[0],
    byDay[0],
    byDay.at(-1)!,
    byGain[0],
    byGain.at(-1)!,
  ].map(({ security }) => nameOf(security, language));
  const total = sumText(value.total, language);
  const day = percentText((value.dayIncome / (value.total - value.dayIncome)) * 100);
  const share = (count: number) =>
    `${(positions.slice(0, count).reduce((sum, { weight }) => sum + weight, 0) * 100).toFixed(1)}%`;
  const cash = sumText(value.cash, language);
  return [
    say(
      `「${name}」总资产 **${total}元**（含现金 ${cash}元），今日 **${signed(value.dayIncome)}**（${day}），累计浮动盈亏 ${signed(value.floatIncome)}。今天贡献最大的是${best}，拖累最大的是${worst}；买入以来赚得最多的是${winner}，最少的是${loser}。`,
      `“${name}” is worth **CNY ${total}**, CNY ${cash} of it in cash: **${signed(value.dayIncome)}** today (${day}), ${signed(value.floatIncome)} since you bought. ${best} adds most today, ${worst} costs most; since you bought, ${winner} has earned most and ${loser} least.`,
    ),
    say(
      `最大的持仓是${largest}，占 ${share(1)}；前三大合计 ${share(3)}。`,
      `Your largest position is ${largest} with ${share(1)}; the first three make up ${share(3)}.`,
    ),
    table(
      [say('持仓', 'Holding'), say('占比', 'Weight'), say('今日', 'Today'), say('浮动盈亏', 'Gain')],
      positions.map(({ security, weight, dayChange, floatIncome }) => [
        nameOf(security, language),
        `${(weight * 100).toFixed(1)}%`,
        percentText(dayChange * 100),
        signed(floatIncome),
      ]),
    ),
  ].join('\n\n');
}

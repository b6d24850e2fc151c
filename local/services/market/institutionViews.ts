/*
 * Builds the answer about what institutions think of a company from its price history and from
 * draws keyed by its code. The route finds the security and turns away what is not a company;
 * viewOf then joins two ratings, a monthly series of target prices and some counts. The newest
 * entry of that series also supplies the present target, so the two agree.
 */
import { chance } from '../../market/chance';
import { isCompany } from '../../market/companyFigures';
import { daysBetween } from '../../market/history';
import { findSecurity, type Security } from '../../market/securities';
import { signedIn, type Service } from '../../service';

/**
 * Each number is the highest value its words still cover, so the rows must stay in rising order
 * for the search in ratingOf.
 */
const WORDS = [
  [1.5, '买入', 'Buy'],
  [2.5, '增持', 'Overweight'],
  [3.5, '中性', 'Neutral'],
  [4.5, '减持', 'Underweight'],
  [5, '卖出', 'Sell'],
] as const;

/** 1 is a clear buy, 5 a clear sale. */
function ratingOf(security: Security, month: string, english: boolean) {
  // With a chance from 0 to 1 the value lies between 1 and 2.8. A chance of 0.5 gives 1.9, which
  // is past 1.5 but within 2.5, hence Overweight.
  const value = Math.round((1 + 1.8 * chance(`${security.code} rated ${month}`)) * 100) / 100;
  const [, chinese, word] = WORDS.find(([most]) => value <= most) ?? WORDS[4];
  return { value, label: english ? word : chinese };
}

/** The last close of each month, and what the institutions expected then. */
function targetHistory(security: Security) {
  // A later day overwrites an earlier one of the same year and month, which leaves the month's
  // last day as long as the days come in rising order.
  const months = new Map(daysBetween(security).map((day) => [day.date.slice(0, 6), day]));
  return [...months.values()].slice(-13).map(({ date, close }) => {
    // A close of 100 and a chance of 0.5 give a target of 115.5, with a range of about 98.2 to
    // 136.3.
    const hope = close * (1.08 + 0.15 * chance(`${security.code} ${date} target`));
    return {
      date,
      ratingTargetPriceMax: hope * 1.18,
      ratingTargetPriceMin: hope * 0.85,
      zratingTargetPrice: hope,
      dqClose: close,
    };
  });
}

function viewOf(security: Security, english: boolean) {
  const history = targetHistory(security);
  const [last] = history.slice(-1);
  const [latest, before] = ['now', 'last month'].map((month) => ratingOf(security, month, english));
  const count = (name: string, most: number) => Math.floor(most * chance(`${security.code} ${name}`));
  return {
    isSuccess: true,
    partialFailure: false,
    historyFrequency: 'monthly',
    instViewPointDetailInfosList: [
      {
        newZratingAvg: latest.value,
        newZratingAvgchn: latest.label,
        lastMonthZratingAvg: before.value,
        lastMonthZratingAvgchn: before.label,
        ratingTargetPrice: last.zratingTargetPrice,
        risingProportion: last.zratingTargetPrice / last.dqClose - 1,
      },
    ],
    instEvaluationInfoResponse: {
      instEvaluationInfoList: [
        {
          buy: 4 + count('buy', 30),
          increaseHoldings: count('more', 14),
          ratedHolders: count('hold', 5),
          decreaseHoldings: 0,
          sell: 0,
        },
      ],
    },
    calcPurchaseRatingRankingInfoResponse: {
      purchaseRatingRankingInfoList: [{ intRanking: 1 + count('ranked', 300) }],
    },
    targetPriceChangeInfoResponse: { targetPriceChangeInfoList: history },
  };
}

/** What banks and brokers think of a company. */
export const service: Service = {
  routes: {
    'POST /Mob.Qarn.Web/api/instViewPoint/queryInstViewPointInfos': signedIn(({ body }) => {
      const form = new URLSearchParams(String(body));
      const security = findSecurity(form.get('zoltCode') ?? '');
      // Nobody writes about the others.
      if (!security || !isCompany(security)) return { isSuccess: true };
      return viewOf(security, form.get('lan') !== 'cn');
    }),
  },
};

/*
 * Turns the untyped reply about institutions into an InstitutionView, the one shape that the card
 * and its charts read. Records and lists are read through helpers at each level, and prices pass
 * an extra check that drops placeholders. Figures that can't be read are left undefined, while a
 * target point lacking one of its three targets is dropped whole.
 */
import { type Fields, listOf, recordOf, textOf } from '~/app/base/records/read';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { reportDay } from '../parts/commandFindings';

interface Rating {
  label: string;
  /** 1 is a clear buy, 5 a clear sale. */
  value?: number;
}

export interface TargetPricePoint {
  date: string;
  max: number;
  min: number;
  consensus: number;
  close?: number;
}

export const RATING_COUNTS = [
  ['buy', '买入'],
  ['increaseHoldings', '增持'],
  ['ratedHolders', '中性'],
  ['decreaseHoldings', '减持'],
  ['sell', '卖出'],
] as const;

export interface InstitutionView {
  partialFailure: boolean;
  historyFrequency: string;
  latestRating: Rating;
  lastMonthRating: Rating;
  targetPrice?: number;
  /** 0.25 is a quarter more than now. */
  upside?: number;
  distribution: Partial<Record<(typeof RATING_COUNTS)[number][0], number>>;
  ranking?: number;
  targetPoints: TargetPricePoint[];
}

/** The service writes the largest number there is, or none above zero, where it has no price. */
function priceOf(value: unknown): number | undefined {
  // Both 0 and Number.MAX_VALUE end as undefined, so neither can stretch a chart or pass for a
  // price.
  const price = parseReportNumber(value);
  return price !== undefined && price > 0 && price < Number.MAX_VALUE ? price : undefined;
}

/**
 * Returns a list of one or none, so that flatMap can convert and filter in one pass.
 */
function pointOf(entry: Fields): TargetPricePoint[] {
  const [max, min, consensus] = [
    entry.ratingTargetPriceMax,
    entry.ratingTargetPriceMin,
    entry.zratingTargetPrice,
  ].map(priceOf);
  // The three targets are required, and the chart counts on them to have values for its range. The
  // close is optional and only leaves a gap.
  if (max === undefined || min === undefined || consensus === undefined) return [];
  return [{ date: reportDay(entry.date), max, min, consensus, close: priceOf(entry.dqClose) }];
}

export function readInstitutionView(reply: unknown): InstitutionView {
  const fields = recordOf(reply);
  // The mapping makes a new array, so the pop below does not touch the reply.
  const listIn = (response: string, list: string) => listOf(recordOf(fields[response])[list]).map(recordOf);
  const viewpoint = recordOf(listOf(fields.instViewPointDetailInfosList)[0]);
  // The counts come from the last entry of their list, whereas the viewpoint and the ranking come
  // from the first of theirs. An empty list gives an empty record, and so a distribution in which
  // each count is undefined.
  const counts = listIn('instEvaluationInfoResponse', 'instEvaluationInfoList').pop() ?? {};
  const [ranked] = listIn('calcPurchaseRatingRankingInfoResponse', 'purchaseRatingRankingInfoList');
  return {
    partialFailure: fields.partialFailure === true,
    historyFrequency: textOf(fields.historyFrequency),
    latestRating: {
      label: textOf(viewpoint.newZratingAvgchn),
      value: parseReportNumber(viewpoint.newZratingAvg),
    },
    lastMonthRating: {
      label: textOf(viewpoint.lastMonthZratingAvgchn),
      value: parseReportNumber(viewpoint.lastMonthZratingAvg),
    },
    targetPrice: priceOf(viewpoint.ratingTargetPrice),
    upside: parseReportNumber(viewpoint.risingProportion),
    distribution: Object.fromEntries(RATING_COUNTS.map(([name]) => [name, parseReportNumber(counts[name])])),
    ranking: parseReportNumber(ranked?.intRanking),
    targetPoints: listIn('targetPriceChangeInfoResponse', 'targetPriceChangeInfoList').flatMap(pointOf),
  };
}

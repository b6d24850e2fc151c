import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { numberIn } from '~/market/data/trend/trendPoints';

/** Sizes of orders, the largest first, as the gateway numbers them. */
export const ORDER_SIZES = ['extraLarge', 'large', 'medium', 'small'] as const;

interface FlowPair {
  in?: number;
  out?: number;
}

/** Money of the present day that orders of each size brought in and took out. */
export type CapitalFlow = Record<(typeof ORDER_SIZES)[number], FlowPair>;

const pairIn = (row: QuoteRow, size: number): FlowPair => ({
  in: numberIn(row, `ZIND_L2_AMOUNT${size}_IN`),
  out: numberIn(row, `ZIND_L2_AMOUNT${size}_OUT`),
});

export const parseCapitalFlow = (row: QuoteRow = {}): CapitalFlow => ({
  extraLarge: pairIn(row, 1),
  large: pairIn(row, 2),
  medium: pairIn(row, 3),
  small: pairIn(row, 4),
});

/** What these sizes together brought in and took out. */
export function sumFlow(flow: CapitalFlow, sizes: readonly (keyof CapitalFlow)[] = ORDER_SIZES) {
  const sum = (way: keyof FlowPair) => sizes.reduce((total, size) => total + (flow[size][way] ?? 0), 0);
  const [inflow, outflow] = [sum('in'), sum('out')];
  return { inflow, outflow, net: inflow - outflow };
}

/** The orders of those who move the market. */
export const mainFlow = (flow: CapitalFlow) => sumFlow(flow, ['extraLarge', 'large']);

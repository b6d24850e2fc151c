import type { SecurityMarket } from '~/market/data/calendar/securityKind';

/** Three in Hong Kong and the United States where the gateway doesn't tell, else two. */
export const priceDecimals = (precision: number | null | undefined, market: SecurityMarket): number =>
  precision ?? (market === 'hk' || market === 'us' ? 3 : 2);

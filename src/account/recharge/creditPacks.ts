export interface CreditPack {
  /** Yuan. */
  amount: number;
  points: number;
  productCode: string;
  /** For those who work on the product. */
  internalOnly?: boolean;
}

export const POINTS_PER_YUAN = 100;
export const CUSTOM_PACK_CODE = 'ORVEX_CREDIT_PACK_CUSTOM';
/** Free amounts are sold in hundreds. */
export const CUSTOM_STEP = 100;

const pack = (amount: number): CreditPack => ({
  amount,
  points: amount * POINTS_PER_YUAN,
  productCode: `ORVEX_CREDIT_PACK_${amount}`,
});

export const CREDIT_PACKS: readonly CreditPack[] = [
  { ...pack(1), internalOnly: true },
  ...[100, 200, 300, 500, 800, 1000].map(pack),
];

const POINTS_BY_AMOUNT = new Map([
  [0.1, 10],
  ...CREDIT_PACKS.map(({ amount, points }) => [amount, points] as const),
]);

/** Of a bill that names none. */
export const pointsForAmount = (amount: number): number => POINTS_BY_AMOUNT.get(amount) ?? 0;

export const bonusOn = (points: number): number => Math.round(points * 0.1);

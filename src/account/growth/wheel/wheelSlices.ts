import { shownLanguage } from '~/i18n/shownLanguage';
import type { GrowthWheelSlice } from '../growthRecords';

type Say = (key: string, values: Record<string, string | number>) => string;

/** 85 is 8.5 tenths of the price, 90 is 9. */
const formatCouponDiscount = (amount: number): string => (amount / 10).toFixed(amount % 10 ? 1 : 0);

/** Chinese names what is left of the price, English what is taken off. */
const discountOf = (amount: number) =>
  shownLanguage() === 'en-US' ? `${100 - amount}%` : formatCouponDiscount(amount);

const valuesOf = ({ amount }: GrowthWheelSlice) => ({ amount, discount: discountOf(amount) });

/** In two lines. */
export function wheelSliceLabel(slice: GrowthWheelSlice, t: Say): string {
  if (slice.kind === 'credits') return t('growthPlanWheelSliceCredits', valuesOf(slice));
  if (slice.kind === 'makeup') return t('growthPlanWheelSliceMakeup', valuesOf(slice));
  return t('growthPlanWheelSliceCoupon', valuesOf(slice));
}

/** In the list of prizes, beside the mark of its kind. */
export function wheelSliceTitle(slice: GrowthWheelSlice, t: Say): string {
  if (slice.name) return slice.name;
  return slice.kind === 'coupon' ? wheelSliceLabel(slice, t).split('\n')[0] : `${slice.amount}`;
}

/** What one has won. */
export function formatWheelPrize(slice: GrowthWheelSlice, t: Say): string {
  if (slice.name) return slice.name;
  if (slice.kind === 'credits') return t('growthPlanWheelResultCredits', valuesOf(slice));
  if (slice.kind === 'makeup') return t('growthPlanWheelResultMakeup', valuesOf(slice));
  return t('growthPlanWheelResultCoupon', valuesOf(slice));
}

export type WheelTone = 'a' | 'b' | 'c' | 'makeup';
const TONES = ['a', 'b', 'c'] as const;

/** A colour for each slice, another one than that of either neighbour. */
export function assignWheelSliceTones(slices: readonly Pick<GrowthWheelSlice, 'kind'>[]): WheelTone[] {
  const tones: WheelTone[] = [];
  slices.forEach(({ kind }, position) => {
    const isLast = position > 0 && position === slices.length - 1;
    const taken = [tones[position - 1], isLast && tones[0]];
    const inTurn = [0, 1, 2].map((step) => TONES[(position + step) % 3]);
    const wanted: WheelTone[] = kind === 'makeup' ? ['makeup', ...inTurn] : inTurn;
    tones.push(wanted.find((tone) => !taken.includes(tone)) ?? inTurn[0]);
  });
  return tones;
}

/**
 * To which angle the wheel turns so that a slice stops under the pointer: on from where it is, by more than three whole
 * turns. At 0 the first slice is there.
 */
export function wheelLandingAngle(current: number, position: number, count: number): number {
  const wholeTurns = 360 * Math.ceil(current / 360);
  const offset = count > 0 ? (360 - (((360 / count) * position) % 360)) % 360 : 0;
  const target = wholeTurns + offset;
  return (target > current ? target : target + 360) + 1080;
}

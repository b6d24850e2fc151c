import { useState } from 'react';
import { getDebugMode } from '~/app/base/debugMode';
import { bonusOn, CREDIT_PACKS, type CreditPack, CUSTOM_STEP, POINTS_PER_YUAN } from './creditPacks';
import type { FirstRechargeState } from './useRechargeOrders';

const USUAL_PACK = CREDIT_PACKS.find(({ amount }) => amount === 500)!;
const MOST_DIGITS = /^\d{0,6}$/;

/** Which amount the reader has chosen, and what it brings. */
export function useRechargeChoice(firstRecharge: FirstRechargeState, isInternal: boolean) {
  const [selected, setSelected] = useState(USUAL_PACK);
  const [isCustom, setCustom] = useState(false);
  const [customText, setCustomText] = useState('');
  const showsAll = isInternal || getDebugMode().value;
  // What was chosen stays on offer, also when nobody vouches any more that the user works here.
  const packs = CREDIT_PACKS.filter((pack) => showsAll || !pack.internalOnly || pack === selected);
  const customAmount = Number(customText);
  const isCustomValid = customAmount >= CUSTOM_STEP && customAmount % CUSTOM_STEP === 0;
  const points = isCustom ? customAmount * POINTS_PER_YUAN : selected.points;
  const isFirst = firstRecharge === 'first';
  return {
    packs,
    selected,
    isCustom,
    customText,
    customAmount,
    isCustomValid,
    points,
    isFirst,
    bonus: isFirst ? bonusOn(points) : 0,
    choosePack: (pack: CreditPack) => {
      setCustom(false);
      setCustomText('');
      setSelected(pack);
    },
    chooseCustom: () => setCustom(true),
    typeCustom: (text: string) => {
      // As in "1,000" and "１０００".
      const digits = text.normalize('NFKC').replace(/[\s,]/g, '');
      if (MOST_DIGITS.test(digits)) setCustomText(digits);
    },
  };
}

export type RechargeChoice = ReturnType<typeof useRechargeChoice>;

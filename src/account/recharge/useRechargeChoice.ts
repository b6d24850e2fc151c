import { useState } from 'react';
import { getDebugMode } from '~/app/base/debugMode';
import { bonusOn, CREDIT_PACKS, type CreditPack, CUSTOM_STEP, POINTS_PER_YUAN } from './creditPacks';
import type { FirstRechargeState } from './useRechargeOrders';

const USUAL_AMOUNT = 500;
const MOST_DIGITS = /^\d{0,6}$/;

/** Which amount the reader has chosen, and what it brings. */
export function useRechargeChoice(firstRecharge: FirstRechargeState, isInternal: boolean) {
  const [amount, setAmount] = useState(USUAL_AMOUNT);
  const [isCustom, setCustom] = useState(false);
  const [customText, setCustomText] = useState('');
  const showsAll = isInternal || getDebugMode().value;
  // What has been chosen stays: who works here is known for some minutes only.
  const packs = CREDIT_PACKS.filter((pack) => showsAll || !pack.internalOnly || pack.amount === amount);
  const selected = packs.find((pack) => pack.amount === amount) ?? packs[0];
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
      setAmount(pack.amount);
    },
    chooseCustom: () => setCustom(true),
    typeCustom: (text: string) => MOST_DIGITS.test(text) && setCustomText(text),
  };
}

export type RechargeChoice = ReturnType<typeof useRechargeChoice>;

// @vitest-environment jsdom
import { act } from 'react';
import { expect, it } from 'vitest';
import { drawn } from '~/ui/drawn';
import { type RechargeChoice, useRechargeChoice } from './useRechargeChoice';

function Amounts({ isInternal }: { isInternal: boolean }) {
  const { packs, selected, choosePack }: RechargeChoice = useRechargeChoice('nonFirst', isInternal);
  return packs.map((pack) => (
    <button key={pack.amount} aria-pressed={pack === selected} onClick={() => choosePack(pack)}>
      {pack.amount}
    </button>
  ));
}

it('keeps the amount that a colleague has chosen when nobody vouches for him any more', async () => {
  const page = await drawn(<Amounts isInternal />);
  await act(async () => page.querySelector('button')!.click());
  await drawn(<Amounts isInternal={false} />);
  expect(page.querySelector('[aria-pressed=true]')?.textContent).toBe('1');
  await act(async () => page.querySelectorAll('button')[1].click());
  expect(page.textContent).toBe('1002003005008001000');
});

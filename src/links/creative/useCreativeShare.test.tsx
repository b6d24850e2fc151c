// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import type { DigitalHumanProfile } from '~/chat/partners/digitalHumanApi';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { showToastsIn } from '~/ui/showToast';
import type { Creative } from '../creativeApi';
import { useCreativeShare } from './useCreativeShare';

initTranslations('en-US');

/**
 * The newest value of the hook after each render. The effect below has no dependency list, so the
 * sheet called after setProfile is the one whose closure knows the profile; an older onShare would
 * still see none and end in the failure toast.
 */
let sharing: ReturnType<typeof useCreativeShare>;
function Sharer() {
  const now = useCreativeShare({ id: '7', name: 'Bonds' } as Creative);
  useEffect(() => {
    sharing = now;
  });
  return null;
}

// unstubAllGlobals restores only what stubGlobal replaced; zlobject is assigned directly and must
// be deleted by hand.
afterEach(() => {
  vi.unstubAllGlobals();
  delete window.zlobject;
});

it.each([
  ['tells that a creative was shared', false, 1],
  ['shares nothing for whoever has left, and doesn’t say that it has', true, 0],
])('%s', async (_name, hasLeft, times) => {
  // Filled once fetch is called, so the reply can be held back until the component is gone.
  let answer = (_reply: Response) => {};
  vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (answer = resolve)));
  const shareContent = vi.fn(() => true);
  window.zlobject = { shareContent };
  const told = vi.fn(() => true);
  showToastsIn(told);
  await drawn(<Sharer />);
  await act(async () => sharing.setProfile({ digitalHumanId: '5' } as DigitalHumanProfile));
  await act(async () => sharing.sheet.onShare('timeline'));
  if (hasLeft) await drawn(null);
  await act(async () => {
    answer(Response.json({ code: 0, data: { shareToken: 'a' } }));
    // The wait lets the steps that follow the reply run first; without it, zero calls would prove
    // nothing.
    await new Promise((resolve) => setTimeout(resolve, 20));
  });
  expect(shareContent).toHaveBeenCalledTimes(times);
  expect(told).toHaveBeenCalledTimes(times);
});

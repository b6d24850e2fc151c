// @vitest-environment jsdom
import { afterEach, expect, it } from 'vitest';
import { invalidateAccountScope } from '~/app/net/accountScope';
import { appStore } from '~/chat/engine/store/store';
import { setPointsClaimContent } from './setPointsClaimContent';

let loginname = 'me';
window.zlobject = { shellreq: () => JSON.stringify({ loginname }) };
afterEach(() => {
  delete window.zlobject;
});

const content = () => appStore.getState().pointFirstClaim.content;

it('forgets what one user has when another one signs in', () => {
  setPointsClaimContent('WATCHLIST', true);
  setPointsClaimContent('POSITION', false);
  const told = {
    WATCHLIST: { hasContent: true, loaded: true },
    POSITION: { hasContent: false, loaded: true },
  };
  expect(content()).toEqual(told);
  invalidateAccountScope();
  expect(content()).toEqual(told);
  loginname = 'you';
  invalidateAccountScope();
  expect(content().WATCHLIST).toEqual({ hasContent: false, loaded: false });
});

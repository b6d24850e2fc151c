import { getAccountScope } from './accountScope';

/** Under which name data of the present user is kept; "" when the host names nobody. */
export function signedInUser(): string {
  const { identity } = getAccountScope();
  return identity === 'anonymous' ? '' : identity;
}

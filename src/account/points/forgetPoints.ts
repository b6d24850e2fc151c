import { forgetPointsBalance } from '~/chat/engine/conversation/pointsBalance';
import { clearPointsCache } from './pointsPageCache';

/** After a payment or a reward: every screen asks for the points anew. */
export function forgetPoints(): void {
  clearPointsCache();
  forgetPointsBalance();
}

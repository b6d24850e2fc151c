import { useSyncExternalStore } from 'react';
import { watchMidnight } from '~/ui/useToday';
import { addDaysToDate, beijingInstant, beijingToday } from '../records/beijingTime';

const follow = watchMidnight(() => beijingInstant(`${addDaysToDate(beijingToday(), 1)} 00:00`));

/** Today's date in Beijing. Whoever shows it is drawn anew when another day begins there. */
export const useBeijingToday = (): string => useSyncExternalStore(follow, () => beijingToday());

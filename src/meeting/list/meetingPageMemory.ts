import { type AccountScope, getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import type { MeetingListFilters, MeetingListScope } from '../records/meetingQueries';
import type { ListPlace } from './listPlace';

export type MainScope = Extract<MeetingListScope, 'mine' | 'all' | 'uploads'>;
/** Lists that stand behind one of the main ones; the address names them. */
export type AuxiliaryScope = Extract<MeetingListScope, 'ai' | 'network'>;

export type ViewFilters = Pick<MeetingListFilters, 'type' | 'timeMode' | 'customStartDate' | 'customEndDate'>;

/** How one of the lists is looked at. */
export interface MeetingScopeView {
  filters: ViewFilters;
  displayMode: 'list' | 'calendar';
}

interface MeetingPageMemory {
  /** None before the first visit. */
  tab?: MainScope;
  views: Partial<Record<MainScope | AuxiliaryScope, MeetingScopeView>>;
  /** Where each list was left, by its key. */
  places: Map<string, ListPlace>;
}

let kept: { owner: AccountScope; memory: MeetingPageMemory } | undefined;

/** How this user has left the page, as long as the application runs. */
export function meetingPageMemory(): MeetingPageMemory {
  if (!kept || !isAccountScopeReadable(kept.owner)) {
    kept = { owner: getAccountScope(), memory: { views: {}, places: new Map() } };
  }
  return kept.memory;
}

import { recordOf, textOf } from '~/app/base/records/read';
import type { WorkProject } from '../data/records/WorkRecords';
import type { WorkIdentitySnapshot } from '../data/requests/workIdentity';
import { readScope, type ScopeMap } from '../data/scope/workScope';

export const OVERVIEW_FIRST_MESSAGE = 'overviewFirstMessage';

/**
 * A first message that somebody has sent outside of the guide. The list of projects leads to its conversation, which goes
 * on with the same draft.
 */
export interface OverviewFirstMessage {
  /** Under which the scope has the draft project. */
  key: string;
  sent: boolean;
  identity: WorkIdentitySnapshot;
}

/** The draft project that waits for this visit, if any. */
export function readHandedDraft(scope: ScopeMap, routeState: unknown): WorkProject | undefined {
  const key = textOf(recordOf(routeState).workDraftKey);
  return key ? readScope<WorkProject>(scope, key) : undefined;
}

/** The conversation has taken it over. */
export function forgetFirstMessage(scope: ScopeMap, routeState: unknown): void {
  const { key } = readScope<OverviewFirstMessage>(scope, OVERVIEW_FIRST_MESSAGE) ?? {};
  if (key && key === recordOf(routeState).workDraftKey) scope.delete(OVERVIEW_FIRST_MESSAGE);
}

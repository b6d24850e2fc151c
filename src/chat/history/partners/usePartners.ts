import { useCallback, useEffect, useMemo } from 'react';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { ASSISTANTS_CHANGED_EVENT } from '~/chat/partners/assistantsChangedEvent';
import { reloadPersonalAssistants } from '~/chat/partners/personalAssistantApi';
import { hasPersonalAssistantsFlag } from '~/chat/partners/personalAssistantsPresence';
import { useLoad } from '~/ui/load/useLoad';
import type { SessionListItem } from '../rows/SessionListItem';
import { useChangedRows } from '../list/useChangedRows';

const OWN_CHANGE = 'session-drawer';

const NOBODY: readonly PersonalAssistant[] = [];

/** The advisors' digital humans that the user can talk to. */
export function usePartners(visible: boolean) {
  const people = useLoad(visible && 'people', reloadPersonalAssistants);
  const [partners = NOBODY, changeRow] = useChangedRows(people.data);
  const { retry } = people;

  useEffect(() => {
    if (!visible) return undefined;
    const follow = (event: Event) => {
      const { detail } = event as CustomEvent<{ source?: string } | null>;
      if (detail?.source !== OWN_CHANGE) retry();
    };
    window.addEventListener(SESSION_REFRESHED_EVENT, retry);
    window.addEventListener(ASSISTANTS_CHANGED_EVENT, follow);
    return () => {
      window.removeEventListener(SESSION_REFRESHED_EVENT, retry);
      window.removeEventListener(ASSISTANTS_CHANGED_EVENT, follow);
    };
  }, [visible, retry]);

  const change = useCallback(
    (after: SessionListItem | null, before: SessionListItem) => {
      changeRow(
        ({ relationshipId }) => relationshipId === before.relationshipId,
        (person) => after && { ...person, displayName: after.title, remarkName: after.remarkName },
      );
      // Whoever is gone leaves conversations behind: that list is loaded again here, too.
      const detail = after && { source: OWN_CHANGE };
      window.dispatchEvent(new CustomEvent(ASSISTANTS_CHANGED_EVENT, { detail }));
    },
    [changeRow],
  );

  // The hint is written whenever the list has come.
  const hint = useMemo(() => [people.data, hasPersonalAssistantsFlag()] as const, [people.data]);
  const isFirstLoad = people.status === 'loading' && !people.data;
  return { partners, isLoading: isFirstLoad, isPresent: partners.length > 0 || hint[1], change };
}

/*
 * Shows one client's activities, with a menu of actions in the header. The client is taken from
 * the cache of `linkClientApi` while the whole list is asked for, and the result of that load then
 * takes over. Changes made in the actions sheet and changes of the contacts both lead to the same
 * `refresh`.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams } from 'react-router';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { IconButton } from '~/ui/controls/IconButton';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { useScrollPlace } from '~/ui/useReturnState';
import { forgetLinkClients, getCachedLinkClient, listLinkClients } from '../linkClientApi';
import { ClientActions } from './ClientActions';
import { ClientActivities } from './ClientActivities';
import { useContactsChange } from './useContactsChange';

/**
 * Holds the state for a single client and expects to be mounted anew for another one;
 * `LinkClientPage` sees to that with its key.
 */
function ClientPage({ clientId }: { clientId: string }) {
  const { t } = useTranslation();
  const stepBack = useStepBack('/link?tab=clients');
  // The returned list isn't used: the client is read from the cache by ID after the list has been
  // awaited. If the list fails, the load fails with it; if the ID isn't found, the page shows its
  // text for an unknown client.
  const load = useLoad(`link client ${clientId}`, async () => {
    await listLinkClients();
    return getCachedLinkClient(clientId);
  });
  // Whoever comes from the list has the client before it is asked for anew.
  const client = load.data === undefined ? getCachedLinkClient(clientId) : load.data;
  const [hasActions, setHasActions] = useState(false);
  // Forgetting comes first, because the load takes its result from that same cache and could
  // otherwise find the client as he was before the change.
  const refresh = () => {
    forgetLinkClients();
    load.retry();
  };
  useContactsChange(refresh);
  // Counts the opening of the menu, whatever the advisor then does in it.
  const openActions = () => {
    trackLinkAction('clientMenu');
    setHasActions(true);
  };
  return (
    <HeaderPage
      title={client?.name ?? t('linkClientsTab')}
      onBack={stepBack}
      bodyRef={useScrollPlace('activities')}
      rightAction={
        client && (
          <IconButton
            icon="more"
            label={t('linkClientActions')}
            aria-haspopup="dialog"
            onClick={openActions}
          />
        )
      }
    >
      {client ? (
        <>
          <ClientActivities client={client} />
          <ClientActions
            client={client}
            isOpen={hasActions}
            onClose={() => setHasActions(false)}
            onChanged={refresh}
          />
        </>
      ) : (
        <LoadState
          of={load}
          failed={t('linkClientsLoadFailed')}
          retryLabel={t('linkMarketRetry')}
          empty={t('linkClientsNotFound')}
        />
      )}
    </HeaderPage>
  );
}

/** What one client did with what the advisor has sent, and what can be done about him. */
export function LinkClientPage() {
  const { clientId = '' } = useParams();
  // Another owner or another client gives another key, so React drops the old page with its open
  // sheet and its load instead of carrying them over.
  return <ClientPage key={`${useOwnerKey()} ${clientId}`} clientId={clientId} />;
}

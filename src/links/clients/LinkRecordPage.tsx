/*
 * Serves as a stopover: it finds the conversation for the record ID in the address, builds the
 * path of the chat and goes there. The load yields that path and the effect acts on it once it is
 * there. What stays visible is a load state, which ends in a text of its own when the record can't
 * be opened.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate, useParams } from 'react-router';
import { navigateOrReuseAssistant } from '~/app/host/navigation/assistantNavigation';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { getCachedLinkConversation, listLinkClients } from '../linkClientApi';
import { clientConversationPath } from './clientConversationPath';

const CLIENTS = '/link?tab=clients';

/** Looks a client's conversation up and leads on to the chat. */
export function LinkRecordPage() {
  const { t } = useTranslation();
  const { recordId = '' } = useParams();
  const navigate = useNavigate();
  const stepBack = useStepBack(CLIENTS);
  // Listing the clients comes before the lookup, which reads from the cache. An unknown record, or
  // one without `a2aRecordId`, gives "" instead of a path. For the ID "c1" and the name "Ann",
  // without a user ID, the path is `/zoltGPT?contextId=c1&from=linkClient&clientName=Ann`.
  const path = useLoad(
    `link record ${recordId}`,
    async () => {
      await listLinkClients();
      const record = getCachedLinkConversation(recordId);
      if (!record?.a2aRecordId) return '';
      return clientConversationPath(
        { name: record.clientName, userId: record.clientUserId },
        record.a2aRecordId,
      );
    },
    { isOnce: true },
  );
  useEffect(() => {
    // Covers both the load that isn't done and the "" of a record that can't be opened.
    if (!path.data) return;
    // This page must give up its place in the history: left there, a step back from the chat would
    // land here and lead on to the chat again.
    const navigateOptions = { replace: true };
    const isElsewhere = navigateOrReuseAssistant({
      path: path.data,
      navigate: (to, options?: typeof navigateOptions) => void navigate(to, options),
      navigateOptions,
    });
    // The chat has opened in another page of the host's; whoever comes back to this one finds his clients.
    if (isElsewhere) void navigate(CLIENTS, navigateOptions);
  }, [path.data, navigate]);
  // A path that was found is still presented as loading, so that the page keeps waiting until the
  // navigation takes it away.
  return (
    <HeaderPage title={t('linkClientsTab')} onBack={stepBack}>
      <LoadState
        of={path.data ? { ...path, data: undefined, status: 'loading' } : path}
        failed={t('linkClientsLoadFailed')}
        retryLabel={t('linkMarketRetry')}
        empty={t('linkClientsRecordNotFound')}
      />
    </HeaderPage>
  );
}

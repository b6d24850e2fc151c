/*
 * Shows the creative that a client visited on the card of the advisor who shared it. The
 * creative's ID comes from the route and the client's name from the query, where it serves as the
 * title. Creative and advisor load independently, and the creative alone decides between the card
 * and the load state.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams, useSearchParams } from 'react-router';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { getDigitalHumanProfile } from '~/chat/partners/digitalHumanApi';
import { useLinkAvatarUrl } from '~/chat/partners/useLinkAvatarUrl';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { getCreative } from '../creativeApi';
import { SharedCreativeCard } from '../SharedCreativeCard';

/** What a client looked at. */
export function CreativeVisitsPage() {
  const { t } = useTranslation();
  const { creativeId = '' } = useParams();
  const [query, setQuery] = useSearchParams();
  const isOthers = useOwnerKey() > 0;
  // Replacing the history entry, rather than adding one, keeps the step back from returning to the
  // address with the old name.
  useEffect(() => {
    // The name in the address is that of another advisor's client.
    if (isOthers) setQuery({}, { replace: true });
  }, [isOthers, setQuery]);
  // Renames the fields to those that the card reads. A null creative passes through `found &&` as
  // it is, so the page falls to `LoadState` with its text for expired content.
  const creative = useLoad(`visited creative ${creativeId}`, async () => {
    const found = await getCreative(creativeId, { onlyMyShare: true });
    return found && { creativeName: found.name, creativeDescription: found.description };
  });
  // The card doesn't wait for this: until the profile is there, or if it fails, avatar and name
  // are simply undefined.
  const { data: advisor } = useLoad('advisor', getDigitalHumanProfile);
  const avatarUrl = useLinkAvatarUrl(advisor?.avatarUrl);
  return (
    <HeaderPage
      title={query.get('clientName') || t('linkClientsTab')}
      onBack={useStepBack('/link?tab=clients')}
      backgroundColor="var(--orvex-surface)"
    >
      {creative.data ? (
        <SharedCreativeCard creative={creative.data} avatarUrl={avatarUrl} name={advisor?.displayName} />
      ) : (
        <LoadState of={creative} retryLabel={t('linkMarketRetry')} empty={t('linkClientsContentExpired')} />
      )}
    </HeaderPage>
  );
}

/*
 * Shows one creative as a page, with actions to remake and share it. The id comes from the route;
 * until the creative has loaded, LoadState stands in its place, also for a failure or when nothing
 * is found. The state of a share lives in `useCreativeShare`, on which the share button, the
 * digital human card and the share sheet all work. The card reports its profile into that state,
 * so it stays mounted even while it is hidden. The page is keyed by its owner, so that another
 * owner starts with fresh state.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate, useParams, useSearchParams } from 'react-router';
import { getDebugMode } from '~/app/base/debugMode';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { BrandLoading } from '~/ui/BrandLoading';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { StatusPanel } from '~/ui/StatusPanel';
import { getCreative } from '../creativeApi';
import { LinkHtmlPreview } from '../preview/LinkHtmlPreview';
import { CreativeActions } from './CreativeActions';
import './CreativeDetailPage.css';
import { CreativeShareSheet } from './CreativeShareSheet';
import { DigitalHumanCard } from './DigitalHumanCard';
import { remakeCreative, useRemakePayload } from './remakeCreative';
import { useCreativeBack } from './useCreativeBack';
import { useCreativeShare } from './useCreativeShare';

function CreativeDetail() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { creativeId = '' } = useParams();
  const [query] = useSearchParams();
  // Part of the load key as well as of the request, since the answer depends on it and not on the
  // id alone.
  const onlyMyShare = query.get('source') === 'shares';
  const load = useLoad(`creative ${creativeId} ${onlyMyShare}`, () =>
    getCreative(creativeId, { onlyMyShare }),
  );
  const creative = load.data ?? undefined;
  useRemakePayload(creative);

  // A category in the address goes before the creative's first one; `||` passes over an empty
  // parameter, too.
  const track = (action: 'detailView' | 'remake' | 'creativeShare') =>
    trackLinkAction(action, { category_type: query.get('category_type') || creative?.categories[0] || '' });
  const shownId = creative?.id;
  // As an effect event it reads the current query and creative without making the effect below
  // depend on them.
  const trackView = useEffectEvent(() => track('detailView'));
  // Depends on the id, not on the creative object, so that new data for the same creative isn't
  // counted as another view.
  useEffect(() => {
    if (shownId) trackView();
  }, [shownId]);

  const back = useCreativeBack();
  // `cardRound` serves as the key of the card: a new value mounts the card again and drops what it
  // held.
  const sharing = useCreativeShare(creative);
  // Only the slot around the card is hidden by this. The button that switches it is drawn in debug
  // mode alone.
  const [isCardShown, setCardShown] = useState(false);
  const { showRouteAppHeader } = useRouteAppHeader({ title: '', enabled: false });
  // Undefined until the creative is there, so nothing can be remade or shared before. The same
  // element goes to the header and, when the app's own header isn't shown, to the bar.
  const actions = creative && (
    <CreativeActions
      isSharing={sharing.isSharing}
      onRemake={() => {
        track('remake');
        remakeCreative(creative, (path) => void navigate(path));
      }}
      onShare={() => {
        track('creativeShare');
        sharing.open();
      }}
    />
  );
  return (
    <HeaderPage
      title={creative?.name ?? t('linkCreativeDetailTitle')}
      onBack={back}
      backgroundColor="var(--orvex-surface)"
      className="orvex-link-creative-detail"
      rightAction={actions}
      bar={!showRouteAppHeader && actions}
    >
      {creative ? (
        <>
          <div className="orvex-link-creative-detail__card-slot" hidden={!isCardShown}>
            <DigitalHumanCard key={sharing.cardRound} onProfileChange={sharing.setProfile} />
          </div>
          {creative.previewUrl ? (
            <LinkHtmlPreview url={creative.previewUrl} title={creative.name} fill documentScroll />
          ) : (
            <StatusPanel title={t('linkCreativePreviewUnavailable')} />
          )}
          {getDebugMode().value && (
            <button
              type="button"
              className={`orvex-link-creative-detail__card-toggle${isCardShown ? ' is-on' : ''}`}
              aria-pressed={isCardShown}
              onClick={() => setCardShown(!isCardShown)}
            >
              {t('linkDigitalHumanToggle')}
            </button>
          )}
          <CreativeShareSheet creative={creative} {...sharing.sheet} />
        </>
      ) : (
        <LoadState
          of={load}
          placeholder={<BrandLoading />}
          failed={t('linkMarketLoadFailed')}
          retryLabel={t('linkMarketRetry')}
          empty={
            <StatusPanel
              title={t('linkCreativeNotFound')}
              actions={[{ label: t('linkMarketBack'), onClick: back }]}
            />
          }
        />
      )}
    </HeaderPage>
  );
}

/** A ready-made page for clients, as they will see it: to be sent, or to be made one's own. */
export const CreativeDetailPage = () => <CreativeDetail key={useOwnerKey()} />;

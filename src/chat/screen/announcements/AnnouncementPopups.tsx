import { useMemo, useState } from 'react';
import { useDispatch } from 'react-redux';
import { useNavigate, useSearchParams } from 'react-router';
import { AccountType, useAccountType } from '~/account/service/accountType';
import { useIsInternalUser } from '~/account/service/useIsInternalUser';
import { trackChatActionIfEnabled } from '~/app/host/tracking/trackingAdapter';
import { assetsActions } from '~/chat/engine/store/assetsSlice';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import type { AnnouncementItem } from '~/tasks/onboarding/HomeAnnouncementPopup';
import { lazyComponent } from '~/ui/lazyComponent';
import { useLoad } from '~/ui/load/useLoad';
import { announcementsOf, previewedAnnouncements } from './announcementItems';
import { readPreviewKeys } from './builtInAnnouncements';
import { listMarketAds, type MarketAd, markMarketAdsRead, STOP_POINT_NOTICE } from './marketAdsApi';
import { useUnreadNotice } from '~/tasks/data/useUnreadNotice';

// On most days there is nothing to show.
const StopPointNotice = lazyComponent(() => import('./StopPointNotice').then((m) => m.StopPointNotice));
const HomeAnnouncementPopup = lazyComponent(() =>
  import('~/tasks/onboarding/HomeAnnouncementPopup').then((m) => m.HomeAnnouncementPopup),
);

/** Set by older versions of the application, which kept read marks on the device. */
const OLD_TOPUP_MARK = 'TOPUP_LS_KEY';

/** Without them there is nothing to announce. */
const NO_ADS: MarketAd[] = [];

function hasOldMark(): boolean {
  try {
    return localStorage.getItem(OLD_TOPUP_MARK) !== null;
  } catch {
    return false;
  }
}

async function loadMarketAds(): Promise<MarketAd[]> {
  if (hasOldMark()) {
    await markMarketAdsRead([OLD_TOPUP_MARK]);
    localStorage.removeItem(OLD_TOPUP_MARK);
  }
  return listMarketAds();
}

interface AnnouncementPopupsProps {
  /** Nothing may cover the page yet. */
  isQuiet: boolean;
}

/** Shows the service's notice, else the announcements; each until it is closed. */
export function AnnouncementPopups({ isQuiet }: AnnouncementPopupsProps) {
  const navigate = useNavigate();
  const dispatch = useDispatch();
  const [query] = useSearchParams();
  const isChinese = useAppLanguage() === 'zh-CN';
  const isEnterprise = useAccountType() === AccountType.ENTERPRISE;
  const [isNoticeClosed, closeNotice] = useState(false);
  const [isCarouselClosed, closeCarousel] = useState(false);
  const { data: ads = NO_ADS } = useLoad('market ads', loadMarketAds, { isOnce: true });
  // Both only keep others informed, and can wait until the message box stands: the phone's menu, and the chat's skills.
  useUnreadNotice();
  useIsInternalUser();

  const wanted = query.get('popup');
  const previews = useMemo(() => readPreviewKeys(wanted), [wanted]);
  const isPreview = previews.length > 0;
  const items = useMemo(() => {
    const reader = { isChinese, isEnterprise };
    return isPreview ? previewedAnnouncements(previews, reader) : announcementsOf(ads, reader);
  }, [ads, previews, isPreview, isChinese, isEnterprise]);
  const isUnread = ads.some(({ code }) => code === STOP_POINT_NOTICE);
  const isAnnounced = isUnread || previews.includes('stop-point');
  const hasNotice = isAnnounced && !isNoticeClosed;

  const close = () => {
    closeCarousel(true);
    const codes = items.filter(({ closeOnRead }) => closeOnRead).map(({ key }) => key);
    if (!isPreview && codes.length) void markMarketAdsRead(codes);
  };
  const open = (item: AnnouncementItem) => {
    trackChatActionIfEnabled('campaign');
    closeCarousel(true);
    switch (item.kind) {
      case 'configured':
        return void (item.path && navigate(item.path));
      case 'topup':
        return void navigate('/personalCenter/upgradePlan');
      case 'home':
        dispatch(assetsActions.setActiveAssetsTab(item.tabKey));
        return void navigate('/assets');
      case 'expert':
        return void navigate(`/experts?focus=${item.focus}`);
    }
  };

  return (
    <>
      {isAnnounced && (
        <StopPointNotice
          enabled={hasNotice && !isQuiet}
          unread={isUnread}
          silent={isPreview}
          onClose={() => closeNotice(true)}
        />
      )}
      {items.length > 0 && (
        <HomeAnnouncementPopup
          visible={!hasNotice && !isCarouselClosed && !isQuiet}
          items={items}
          onClose={close}
          onNavigate={open}
        />
      )}
    </>
  );
}

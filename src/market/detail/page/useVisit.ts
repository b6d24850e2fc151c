import { useEffect } from 'react';
import { getUserId } from '~/app/host/hostUser';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { recordSecurityHistory } from '~/market/data/api/securitySearchHistory';

interface Visit {
  /** "" as long as nothing should be noted. */
  zoltCode: string;
  /** "" until the quote is there. */
  name: string;
  isFund: boolean;
}

/** Remembers whose page was seen, and tells the host. */
export function useVisit({ zoltCode, name, isFund }: Visit): void {
  const code = normalizeCode(zoltCode);
  useEffect(() => {
    if (!code) return;
    const item = { code, name: name || code, securityType: '' };
    recordSecurityHistory({ kind: 'browse', userId: getUserId(), item });
  }, [code, name]);
  useEffect(() => {
    if (zoltCode) trackEvent('assets.stock.detail.enter', { zoltCode });
  }, [zoltCode]);
  useEffect(() => {
    if (!zoltCode) return;
    trackAssetsEvent('securitiesDetail.page-view', {
      page_name: isFund ? 'fundDetailPage' : 'stockDetailPage',
      target_detail_info: zoltCode,
    });
  }, [zoltCode, isFund]);
}

import { useTranslation } from 'react-i18next';
import './start.css';

export interface TopBannerProps {
  showTopBanner?: boolean;
  onTopBannerClick?: () => void;
}

/** Stands in for the page's header where the host draws its own. */
export function TopBanner({ showTopBanner, onTopBannerClick }: TopBannerProps) {
  const { t } = useTranslation();
  return (
    showTopBanner && (
      <button type="button" className="wins-banner-bottom-text" onClick={onTopBannerClick}>
        {t('orvex27')}
      </button>
    )
  );
}

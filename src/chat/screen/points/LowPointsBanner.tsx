import { useTranslation } from 'react-i18next';
import { LineIcon } from '~/ui/icons/LineIcon';
import './LowPointsBanner.css';

interface LowPointsBannerProps {
  visible?: boolean;
  onClick: () => void;
  /** Its points come from an administrator. */
  isEnterprise?: boolean;
}

/** Warns above the input bar before the points run out. */
export function LowPointsBanner({ visible = false, onClick, isEnterprise = false }: LowPointsBannerProps) {
  const { t } = useTranslation();
  if (!visible) return null;
  const text = (
    <span className="low-points-banner__text">
      <LineIcon
        path="M12 3 2.3 20.3h19.5L12 3ZM12 9.8v4.8M12 17.4v.2"
        size={16}
        className="low-points-banner__icon"
      />
      {t(isEnterprise ? 'EnterpriseLowPointsBannerText' : 'LowPointsBannerText')}
    </span>
  );
  if (isEnterprise) return <div className="low-points-banner low-points-banner--enterprise">{text}</div>;
  return (
    <button type="button" className="low-points-banner" onClick={onClick}>
      {text}
      <span className="low-points-banner__cta">{t('GoRecharge')}</span>
    </button>
  );
}

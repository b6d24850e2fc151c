import { useTranslation } from 'react-i18next';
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
      <svg className="low-points-banner__icon" viewBox="0 0 16 16" aria-hidden="true" focusable="false">
        <path d="M8 2 1.5 13.5h13L8 2ZM8 6.5v3.2M8 11.6v.1" />
      </svg>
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

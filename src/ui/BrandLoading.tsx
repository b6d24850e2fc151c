import { useTranslation } from 'react-i18next';
import './BrandLoading.css';
import logo from './pictures/assistantAvatar.svg';

interface BrandLoadingProps {
  /** Fits into a button or a row. */
  compact?: boolean;
  label?: string;
}

/** Something of the product's own is on its way: the logo with three dots. */
export function BrandLoading({ compact = false, label }: BrandLoadingProps) {
  const { t } = useTranslation();
  return (
    <span
      className={`orvex-brand-loading${compact ? ' orvex-brand-loading--compact' : ''}`}
      role="status"
      aria-label={label ?? t('Loading')}
    >
      <img className="orvex-brand-loading__logo" src={logo} alt="" draggable={false} />
      <span className="orvex-brand-loading__dots" aria-hidden="true">
        <i />
        <i />
        <i />
      </span>
    </span>
  );
}

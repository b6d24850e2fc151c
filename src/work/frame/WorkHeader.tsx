import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { BackIcon } from '~/ui/header/headerIcons';
import './WorkHeader.css';
import './workScreens.css';

interface WorkHeaderProps {
  title: ReactNode;
  subtitle?: ReactNode;
  back?: () => void;
  /** Takes the place of the way back. */
  left?: ReactNode;
  action?: ReactNode;
}

export function WorkHeader({ title, subtitle, back, left, action }: WorkHeaderProps) {
  const { t } = useTranslation();
  const backButton = back && (
    <button type="button" className="orvex-work-header-back" aria-label={t('work.back')} onClick={back}>
      <BackIcon className="orvex-work-header-back-icon" />
    </button>
  );
  return (
    <header className="orvex-work-header">
      <div className="orvex-work-header-leading">{left || backButton}</div>
      <div className="orvex-work-header-titles">
        <h1>{title}</h1>
        {subtitle && <p className="orvex-work-project-subtitle">{subtitle}</p>}
      </div>
      <div className="orvex-work-header-action">{action}</div>
    </header>
  );
}

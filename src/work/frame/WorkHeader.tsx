import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { BackIcon } from '~/ui/header/headerIcons';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import './WorkHeader.css';
import './workScreens.css';

interface WorkHeaderProps {
  title: string;
  subtitle?: ReactNode;
  back?: () => void;
  /** Takes the place of the way back. */
  left?: ReactNode;
  action?: ReactNode;
}

export function WorkHeader({ title, subtitle, back, left, action }: WorkHeaderProps) {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  // The host's title bar may stand above this one. What is at the left takes its button itself.
  useRouteAppHeader({ title, onBack: left ? undefined : (back ?? stepBack) });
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

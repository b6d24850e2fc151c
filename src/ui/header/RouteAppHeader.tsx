import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { BackIcon, MenuIcon } from './headerIcons';
import './RouteAppHeader.css';

export interface RouteAppHeaderProps {
  title: string;
  subtitle?: ReactNode;
  onBack?: () => void;
  rightAction?: ReactNode;
  /** A second thing to do at the left end; takes the place of the back button unless `preserveBack`. */
  onLeftAction?: () => void;
  leftActionIcon?: ReactNode;
  leftActionLabel?: string;
  titleAlign?: 'left' | 'center';
  showBack?: boolean;
  preserveBack?: boolean;
  onTitleAreaClick?: () => void;
}

/** The title bar that the page draws where the host draws none. */
export function RouteAppHeader({
  title,
  subtitle,
  onBack,
  rightAction,
  onLeftAction,
  leftActionIcon,
  leftActionLabel,
  titleAlign = 'left',
  showBack = true,
  preserveBack = false,
  onTitleAreaClick,
}: RouteAppHeaderProps) {
  const { t } = useTranslation();
  const hasLeftAction = Boolean(onLeftAction || leftActionIcon);
  const backAndAction = showBack && preserveBack && hasLeftAction;
  const leftReplacesBack = hasLeftAction && !backAndAction;
  const leftAction = onLeftAction ?? onBack;
  const leftIcon = leftActionIcon ?? <MenuIcon className="route-app-header-icon" />;
  const leftLabel = leftActionLabel || title;

  const classes = [
    'route-app-header',
    titleAlign === 'left' && 'route-app-header--title-left',
    backAndAction && 'route-app-header--back-and-action',
  ];
  return (
    <header className={classes.filter(Boolean).join(' ')}>
      <div className="route-app-header-safe-area" />
      <div className="route-app-header-content">
        {showBack && (
          <button
            type="button"
            className={`route-app-header-back-btn${leftReplacesBack ? ' route-app-header-left-action' : ''}`}
            aria-label={(leftReplacesBack ? leftLabel : title) || t('Back')}
            title={leftReplacesBack ? undefined : t('Back')}
            onClick={leftReplacesBack ? leftAction : onBack}
          >
            {leftReplacesBack ? leftIcon : <BackIcon className="route-app-header-icon" />}
          </button>
        )}
        {backAndAction && (
          <button
            type="button"
            className="route-app-header-menu-btn route-app-header-left-action"
            aria-label={leftLabel}
            onClick={leftAction}
          >
            {leftIcon}
          </button>
        )}
        <h1 className="route-app-header-heading">
          {(title || subtitle) && (
            <button
              type="button"
              className="route-app-header-title-area"
              // No key stops where nothing can be done.
              tabIndex={onTitleAreaClick ? undefined : -1}
              onClick={onTitleAreaClick}
            >
              <span className="route-app-header-title">{title}</span>
              {subtitle && <span className="route-app-header-subtitle">{subtitle}</span>}
            </button>
          )}
        </h1>
        {rightAction && <div className="route-app-header-right-action">{rightAction}</div>}
      </div>
    </header>
  );
}

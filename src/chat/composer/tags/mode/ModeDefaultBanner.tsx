import { useTranslation } from 'react-i18next';
import './mode.css';

interface ModeDefaultBannerProps {
  visible?: boolean;
  /** Conversations begin in this mode. */
  isDefault?: boolean;
  disabled?: boolean;
  onAction?: () => void;
}

/** A pin that makes the mode the one in which conversations begin, or gives that up. */
export function ModeDefaultBanner({
  visible = false,
  isDefault = false,
  disabled = false,
  onAction,
}: ModeDefaultBannerProps) {
  const { t } = useTranslation();
  if (!visible) return null;
  return (
    <div className="mode-default-banner">
      <button
        type="button"
        className={`mode-default-banner__button${disabled ? ' is-disabled' : ''}`}
        aria-label={t(isDefault ? 'ChatModeDefaultBannerUnsetAction' : 'ChatModeDefaultBannerSetAction')}
        aria-pressed={isDefault}
        disabled={disabled}
        onClick={onAction}
      >
        <svg viewBox="0 0 24 24" aria-hidden="true" focusable="false">
          <path d="M8.5 3.5h7l-1 6.5 3.5 3.5H6L9.5 10Z" fill={isDefault ? 'currentColor' : 'none'} />
          <path d="M12 13.5v7" />
        </svg>
      </button>
    </div>
  );
}

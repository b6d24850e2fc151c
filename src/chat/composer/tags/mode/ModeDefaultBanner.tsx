import { useTranslation } from 'react-i18next';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { LineIcon } from '~/ui/icons/LineIcon';
import './mode.css';

const PIN = 'M8.5 3.5h7l-1 6.5 3.5 3.5H6L9.5 10ZM12 13.5v7';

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
        {...pressableWhen(!disabled, onAction)}
      >
        <LineIcon path={PIN} size={18} isFilled={isDefault} />
      </button>
    </div>
  );
}

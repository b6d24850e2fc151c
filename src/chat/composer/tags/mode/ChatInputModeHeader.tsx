/*
 * Shows the current mode above the message box, with buttons to leave it, to make it the default,
 * and for an action of the owner's. The flow type, the agent's label and the quick flag are first
 * reduced to one kind of mode, and that kind selects the icon, the name and the id reported on
 * removal. The component keeps no state: each press goes to a callback, and the owner changes the
 * props.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { Icon } from '~/ui/icons/Icon';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import './mode.css';
import { ModeDefaultBanner } from './ModeDefaultBanner';

/** Names the mode that is to be left, in the form of a skill that is to be removed. */
export interface ModeRemoval {
  /**
   * These ids match the removalId values in MODES, so a new mode needs its id in both places.
   */
  skillId: 'expert-mode' | 'deep-research-mode' | 'agent-mode' | 'quick-mode';
  nameCn: string;
  nameEn: string;
}

/**
 * An empty label means that the name comes from the active agent instead of a translation. The
 * expert's icon isn't drawn, because that kind shows an avatar.
 */
const MODES = {
  expert: { removalId: 'expert-mode', label: '', icon: 'robot' },
  reason: { removalId: 'deep-research-mode', label: 'DeepResearch', icon: 'research' },
  agent: { removalId: 'agent-mode', label: 'AgentMode', icon: 'robot' },
  quick: { removalId: 'quick-mode', label: 'think_mode', icon: 'quick' },
} as const;

/**
 * An agent flow counts as an expert once there is a label for the agent, and as the plain agent
 * mode otherwise. Undefined means no header: for an unknown or missing mode, and for the default
 * flow unless quick mode is to be shown.
 */
function shownMode(chatMode: string | undefined, hasExpert: boolean, showQuickMode: boolean) {
  if (chatMode === FLOW_TYPE_MAP.AGENT) return hasExpert ? 'expert' : 'agent';
  if (chatMode === FLOW_TYPE_MAP.REASON) return 'reason';
  return chatMode === FLOW_TYPE_MAP.DEFAULT && showQuickMode ? 'quick' : undefined;
}

interface ModeHeaderAction {
  onClick: () => void;
  icon: ReactNode;
  ariaLabel: string;
}

interface ChatInputModeHeaderProps {
  chatMode?: string;
  /** Quick answers are the usual mode: they have a header only when the user chose them. */
  showQuickMode?: boolean;
  /**
   * A label that isn't empty is what turns the agent mode into an expert; the icon alone has no
   * such effect.
   */
  activeAgentLabel?: string;
  activeAgentIcon?: string;
  onRemove: (mode: ModeRemoval) => void;
  className?: string;
  /** Only "inline-header" is drawn. */
  variant?: 'external' | 'inline-header';
  /**
   * Has an effect in the plain agent mode only; an expert gets no pin even when this is set.
   */
  showAgentDefaultAction?: boolean;
  isAgentDefaultMode?: boolean;
  /**
   * Disables the pin while the choice is being saved.
   */
  isAgentDefaultSaving?: boolean;
  onAgentDefaultAction?: () => void;
  /** The mode can't be left. */
  locked?: boolean;
  /**
   * Shown even when the mode is locked, since locking removes only the close button.
   */
  headerAction?: ModeHeaderAction | null;
  headerExtra?: ReactNode;
}

/** Tells which mode the next question goes in. */
export function ChatInputModeHeader({
  chatMode,
  showQuickMode = false,
  activeAgentLabel = '',
  activeAgentIcon = '',
  onRemove,
  className = '',
  variant = 'external',
  showAgentDefaultAction = false,
  isAgentDefaultMode = false,
  isAgentDefaultSaving = false,
  onAgentDefaultAction,
  locked = false,
  headerAction,
  headerExtra,
}: ChatInputModeHeaderProps) {
  const { t } = useTranslation();
  const mode = shownMode(chatMode, Boolean(activeAgentLabel), showQuickMode);
  // The variant defaults to "external", so a caller that leaves it out gets nothing. The
  // translation hook stands above this return because hooks must run in the same order on every
  // render.
  if (!mode || variant !== 'inline-header') return null;
  const { removalId, label, icon } = MODES[mode];
  const name = label ? t(label) : activeAgentLabel;
  return (
    <div
      className={`chat-input-mode-header ${className}`}
      data-testid="chat-mode-header"
      data-mode-kind={mode}
    >
      <div className="chat-input-mode-header__main">
        {mode === 'expert' ? (
          <AvatarImage
            className="chat-input-mode-header__icon chat-input-mode-header__avatar"
            src={activeAgentIcon}
            name={name}
          />
        ) : (
          <Icon name={icon} size={18} className="chat-input-mode-header__icon" />
        )}
        <span className="chat-input-mode-header__name" data-testid="chat-mode-header-name" title={name}>
          {name}
        </span>
      </div>
      <div className="chat-input-mode-header__actions">
        {headerExtra}
        <ModeDefaultBanner
          visible={mode === 'agent' && showAgentDefaultAction}
          isDefault={isAgentDefaultMode}
          disabled={isAgentDefaultSaving}
          onAction={onAgentDefaultAction}
        />
        {headerAction && (
          <button
            type="button"
            className="chat-input-mode-header__arrow"
            aria-label={headerAction.ariaLabel}
            onClick={headerAction.onClick}
          >
            {headerAction.icon}
          </button>
        )}
        {!locked && (
          <button
            type="button"
            className="chat-input-mode-header__close"
            name="close-active-mode"
            aria-label={t('composer.leaveMode', { name })}
            onClick={() => onRemove({ skillId: removalId, nameCn: name, nameEn: name })}
          >
            <Icon name="close" />
          </button>
        )}
      </div>
    </div>
  );
}

/*
 * Offers two cards as a radio group and reports the tapped one as a flow type; the caller holds
 * the choice and passes it back as `isQuick` and `isAgent`. Both may be false, for example under a
 * third chat mode, and then no card is marked.
 */
import { useTranslation } from 'react-i18next';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { Icon } from '~/ui/icons/Icon';
import { ChoiceCard } from '../popover/ChoiceCard';

interface ModeOptionListProps {
  isQuick: boolean;
  isAgent: boolean;
  /**
   * Closes both cards, whereas `disabledByFile` closes just the quick one.
   */
  disabled?: boolean;
  /** Files are for the agent alone. */
  disabledByFile: boolean;
  onChoose: (mode: string) => void;
}

/** Quick answers or the agent. */
export function ModeOptionList({
  isQuick,
  isAgent,
  disabled,
  disabledByFile,
  onChoose,
}: ModeOptionListProps) {
  const { t } = useTranslation();
  // Shared by both cards. The radio role needs `aria-checked`, so each card gives its state twice:
  // once for its look, once for assistive technology.
  const card = { className: 'composer-mode-card', role: 'radio' };
  return (
    <div className="composer-mode-cards" role="radiogroup" aria-label={t('composer.mode')}>
      <ChoiceCard
        {...card}
        icon={<Icon name="quick" size={24} />}
        title={t('think_mode')}
        description={t('composer.quickModeHint')}
        isSelected={isQuick}
        aria-checked={isQuick}
        disabled={disabled || disabledByFile}
        onClick={() => onChoose(FLOW_TYPE_MAP.DEFAULT)}
      />
      <ChoiceCard
        {...card}
        icon={<Icon name="robot" size={24} />}
        title={t('AgentMode')}
        description={t('composer.agentModeHint')}
        isSelected={isAgent}
        aria-checked={isAgent}
        disabled={disabled}
        onClick={() => onChoose(FLOW_TYPE_MAP.AGENT)}
      />
    </div>
  );
}

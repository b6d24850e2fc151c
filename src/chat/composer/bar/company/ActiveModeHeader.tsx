/*
 * Draws the header of the active mode and adds three things to it: the picker for model tiers, the
 * switch that makes agent mode the default, and a button leading on from a fixed expert. Mode and
 * tiers come from the parent, and removal goes back to it; only the default is read and saved
 * here.
 */
import { useTranslation } from 'react-i18next';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { Icon } from '~/ui/icons/Icon';
import { ChatInputModeHeader, type ModeRemoval } from '../../tags/mode/ChatInputModeHeader';
import { ModelTierPicker } from '../../tags/tiers/ModelTierPicker';
import type { useModelTiers } from '../../tags/tiers/useModelTiers';
import type { ActiveMode } from '../useActiveMode';
import { useAgentDefault } from './useAgentDefault';

interface ActiveModeHeaderProps {
  mode: ActiveMode;
  /**
   * Held by the parent, so that the tiers outlast this header, which is not always drawn.
   */
  tiers: ReturnType<typeof useModelTiers>;
  /**
   * The button needs both this and onHeaderAction; with either missing, headerAction is null.
   */
  hasFixedExpert: boolean;
  onRemove: (mode: ModeRemoval) => void;
  onHeaderAction?: () => void;
}

/** The mode of the next question, with what can be set for it. */
export function ActiveModeHeader({
  mode,
  tiers,
  hasFixedExpert,
  onRemove,
  onHeaderAction,
}: ActiveModeHeaderProps) {
  const { t } = useTranslation();
  // The switch shows for plain agent mode only: with an expert active, chatMode may be AGENT too,
  // but there is no switch.
  const agentDefault = useAgentDefault();
  return (
    <ChatInputModeHeader
      variant="inline-header"
      chatMode={mode.chatMode}
      showQuickMode={mode.showsQuickMode}
      activeAgentLabel={mode.expertLabel}
      activeAgentIcon={mode.expertIcon}
      locked={mode.isLocked}
      showAgentDefaultAction={mode.chatMode === FLOW_TYPE_MAP.AGENT && !mode.activeSubAgent}
      isAgentDefaultMode={agentDefault.isDefault}
      isAgentDefaultSaving={agentDefault.isSaving}
      onAgentDefaultAction={() => void agentDefault.toggle()}
      headerExtra={tiers.visible && <ModelTierPicker {...tiers} onSelect={tiers.setModelTier} />}
      headerAction={
        hasFixedExpert && onHeaderAction
          ? {
              onClick: onHeaderAction,
              icon: <Icon name="next" />,
              ariaLabel: t('assetsChatEntry'),
            }
          : null
      }
      onRemove={onRemove}
    />
  );
}

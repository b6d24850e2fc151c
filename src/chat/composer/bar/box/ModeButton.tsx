import { useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { Icon } from '~/ui/icons/Icon';
import './ChatInputBox.css';

interface ModeButtonProps {
  chatMode: string;
  disabled: boolean;
  /** A finger is on the button: it must not vanish below it when the keyboard drops. */
  onHold: (isHeld: boolean) => void;
  onPress: () => void;
}

const LABELS: Partial<Record<string, string>> = {
  [FLOW_TYPE_MAP.DEFAULT]: 'think_mode',
  [FLOW_TYPE_MAP.REASON]: 'DeepResearch',
};

/** Some web views send the click this long after the touch. */
const LATE_CLICK_MS = 700;

/** Names the mode of the next question and opens the choice. */
export function ModeButton({ chatMode, disabled, onHold, onPress }: ModeButtonProps) {
  const { t } = useTranslation();
  const release = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(release.current), []);
  const hold = (isHeld: boolean) => {
    clearTimeout(release.current);
    onHold(isHeld);
  };
  const mode = t(LABELS[chatMode] ?? 'AgentMode');
  return (
    <button
      type="button"
      className="composer-current-mode"
      data-testid="composer-current-mode"
      aria-label={`${mode} · ${t('composer.chooseMode')}`}
      disabled={disabled}
      onTouchStart={() => hold(true)}
      onTouchEnd={() => {
        release.current = setTimeout(() => onHold(false), LATE_CLICK_MS);
      }}
      onTouchCancel={() => hold(false)}
      onClick={() => {
        hold(false);
        onPress();
      }}
    >
      {mode}
      <Icon name="next" />
    </button>
  );
}

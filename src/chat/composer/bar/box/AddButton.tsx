import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';

interface AddButtonProps {
  disabled: boolean;
  onPress: () => void;
}

/** Opens the sheet with files, experts, skills and modes. */
export function AddButton({ disabled, onPress }: AddButtonProps) {
  const { t } = useTranslation();
  return (
    <button
      type="button"
      className="send-file-btn file-select-trigger composer-add-trigger"
      aria-label={t('work.add')}
      disabled={disabled}
      onClick={onPress}
    >
      <Icon name="add" />
    </button>
  );
}

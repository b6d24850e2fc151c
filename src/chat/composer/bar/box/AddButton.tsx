import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import './ChatInputBox.css';

interface AddButtonProps {
  disabled: boolean;
  onPress: () => void;
}

/** Opens the sheet with files, experts, skills and modes. */
export function AddButton({ disabled, onPress }: AddButtonProps) {
  const { t } = useTranslation();
  return (
    <IconButton
      icon="add"
      className="send-file-btn file-select-trigger composer-add-trigger"
      label={t('work.add')}
      disabled={disabled}
      onClick={onPress}
    />
  );
}

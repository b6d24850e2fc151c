import { Button } from '~/ui/controls/Button';
import { ListRow } from '~/ui/controls/ListRow';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import type { SettingsOption } from './CreativeSheetRequest';
import './creativeSheets.css';

interface SettingsChoiceSheetProps {
  visible: boolean;
  title: string;
  options: readonly SettingsOption[];
  /** Key of the present choice. */
  value: string;
  cancelText: string;
  onSelect: (key: string) => void;
  onClose: () => void;
  afterClose?: () => void;
  disabled?: boolean;
}

/** One of a few values for a setting. */
export const SettingsChoiceSheet = ({
  visible,
  title,
  options,
  value,
  cancelText,
  onSelect,
  onClose,
  afterClose,
  disabled,
}: SettingsChoiceSheetProps) => (
  <BottomSheet
    title={title}
    className="creative-share-sheet"
    panelClassName="settings-choice-sheet"
    visible={visible}
    onClose={onClose}
    afterClose={afterClose}
  >
    <SheetHeading title={title} onClose={onClose} />
    <div className="creative-share-sheet__content">
      <div role="radiogroup" aria-label={title}>
        {options.map(({ key, label }) => (
          <ListRow
            key={key}
            role="radio"
            aria-checked={key === value}
            isSelected={key === value}
            title={label}
            disabled={disabled}
            onClick={() => onSelect(key)}
          />
        ))}
      </div>
      <Button className="creative-share-sheet__close" onClick={onClose}>
        {cancelText}
      </Button>
    </div>
  </BottomSheet>
);

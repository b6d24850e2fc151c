import { Button } from '~/ui/controls/Button';
import { ChoiceRows } from '~/ui/controls/ChoiceRows';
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
      <ChoiceRows label={title} options={options} value={value} disabled={disabled} onChoose={onSelect} />
      <Button className="creative-share-sheet__close" onClick={onClose}>
        {cancelText}
      </Button>
    </div>
  </BottomSheet>
);

import { BottomSheet } from './BottomSheet';
import { FormSheetContent, type FormSheetContentProps } from './FormSheetContent';

interface FormSheetProps extends Omit<FormSheetContentProps, 'avoidsKeyboard'> {
  visible: boolean;
  afterClose?: () => void;
}

/** A sheet to fill in, with its button always in reach, also above the keyboard. */
export const FormSheet = ({ visible, afterClose, ...content }: FormSheetProps) => (
  <BottomSheet
    title={content.title}
    visible={visible}
    onClose={content.onClose}
    afterClose={afterClose}
    isLocked={content.isSaving}
  >
    <FormSheetContent {...content} avoidsKeyboard={visible} />
  </BottomSheet>
);

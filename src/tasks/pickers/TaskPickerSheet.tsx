import { Icon } from '~/ui/icons/Icon';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { PickerFooter } from '~/ui/pickers/PickerFooter';
import type { TaskPickerOption } from './TaskPicker';
import './TaskPickerSheet.css';

interface PickerFrame {
  open: boolean;
  title: string;
  options?: readonly TaskPickerOption[];
  onClose: () => void;
  afterClose?: () => void;
  zIndex?: number;
  /** Ticks beside what is chosen, or boxes and circles to be filled. */
  variant?: 'select' | 'indicator';
  showFooter?: boolean;
  okText?: string;
  cancelText?: string;
}

type Choice =
  | { multiple?: false; value?: number | string; onChange: (value: string) => void }
  /** Hears of the whole list after every tap. */
  | { multiple: true; value?: readonly (number | string)[]; onChange: (values: string[]) => void };

/** A list to choose from. What is tapped is chosen at once, whichever way the sheet closes. */
export function TaskPickerSheet({
  open,
  title,
  options = [],
  onClose,
  afterClose,
  zIndex,
  variant = 'select',
  showFooter = true,
  okText,
  cancelText,
  ...choice
}: PickerFrame & Choice) {
  const chosen = choice.multiple ? (choice.value ?? []).map(String) : [String(choice.value ?? '')];
  const choose = (value: string) => {
    if (!choice.multiple) choice.onChange(value);
    else if (chosen.includes(value)) choice.onChange(chosen.filter((one) => one !== value));
    else choice.onChange([...chosen, value]);
  };
  return (
    <BottomSheet
      title={title}
      visible={open}
      onClose={onClose}
      afterClose={afterClose}
      zIndex={zIndex}
      panelClassName="orvex-picker-sheet"
    >
      <SheetHeading title={title} onClose={onClose} />
      <div className="orvex-picker-sheet__options">
        {options.map(({ value, label }) => {
          const isChosen = chosen.includes(String(value));
          return (
            <button
              key={value}
              type="button"
              className={`orvex-picker-sheet__option${isChosen ? ' selected' : ''}`}
              aria-pressed={isChosen}
              onClick={() => choose(String(value))}
            >
              {label}
              {variant === 'select' ? (
                <Icon name="check" size={20} />
              ) : (
                <span
                  className={`orvex-picker-sheet__indicator ${choice.multiple ? 'is-checkbox' : 'is-radio'}`}
                />
              )}
            </button>
          );
        })}
      </div>
      {showFooter && (
        <PickerFooter
          onCancel={onClose}
          onConfirm={choice.multiple ? onClose : undefined}
          confirmLabel={okText}
          cancelLabel={cancelText}
        />
      )}
    </BottomSheet>
  );
}

import type { ReactNode } from 'react';
import { BottomSheet, type BottomSheetProps } from './BottomSheet';
import { SheetHeading } from './SheetHeading';
import './ActionSheet.css';

export interface SheetChoice {
  id: string;
  label: string;
  /** In front of the words; the host's own sheets leave it out. */
  picture?: ReactNode;
  ariaLabel?: string;
  title?: string;
  disabled?: boolean;
  /** Can't be undone. */
  danger?: boolean;
  onSelect: () => void;
}

interface ActionSheetProps extends Pick<BottomSheetProps, 'over'> {
  visible: boolean;
  title: string;
  actions: SheetChoice[];
  cancelText?: string;
  /** Called before a chosen action, too. */
  onClose: () => void;
  afterClose?: () => void;
}

/** What one can do with an entry of a list. */
export function ActionSheet({ title, actions, cancelText = '取消', ...sheet }: ActionSheetProps) {
  return (
    <BottomSheet
      {...sheet}
      title={title}
      className="orvex-work-list-action-sheet"
      panelClassName="orvex-work-list-action-panel"
    >
      <SheetHeading title={title} onClose={sheet.onClose} handleClassName="composer-add-handle" />
      <div className="orvex-work-project-sheet-actions">
        {actions.map(({ id, label, picture, ariaLabel, title: hint, disabled, danger, onSelect }) => (
          <button
            type="button"
            key={id}
            className={danger ? 'danger' : undefined}
            aria-label={ariaLabel}
            title={hint}
            disabled={disabled}
            onClick={() => {
              sheet.onClose();
              onSelect();
            }}
          >
            {picture}
            {label}
          </button>
        ))}
      </div>
      <button type="button" className="orvex-work-project-sheet-cancel" onClick={sheet.onClose}>
        {cancelText}
      </button>
    </BottomSheet>
  );
}

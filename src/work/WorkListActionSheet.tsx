import { BottomSheet } from '~/ui/sheet/BottomSheet';
import './WorkListActionSheet.css';

interface WorkListAction {
  id: string;
  label: string;
  ariaLabel?: string;
  title?: string;
  disabled?: boolean;
  /** Can't be undone. */
  danger?: boolean;
  onSelect: () => void;
}

interface WorkListActionSheetProps {
  visible: boolean;
  title: string;
  actions: WorkListAction[];
  cancelText?: string;
  /** Called before a chosen action, too. */
  onClose: () => void;
  afterClose?: () => void;
}

/** What one can do with an entry of a list. */
export const WorkListActionSheet = ({
  visible,
  title,
  actions,
  cancelText = '取消',
  onClose,
  afterClose,
}: WorkListActionSheetProps) => (
  <BottomSheet
    className="orvex-work-list-action-sheet"
    visible={visible}
    onClose={onClose}
    afterClose={afterClose}
  >
    <section className="orvex-work-list-action-panel" role="dialog" aria-modal="true" aria-label={title}>
      <h2>{title}</h2>
      {actions.map(({ id, label, ariaLabel, title: hint, disabled, danger, onSelect }) => (
        <button
          type="button"
          key={id}
          className={danger ? 'danger' : undefined}
          aria-label={ariaLabel}
          title={hint}
          disabled={disabled}
          onClick={() => {
            onClose();
            onSelect();
          }}
        >
          {label}
        </button>
      ))}
      <button type="button" className="orvex-work-project-sheet-cancel" onClick={onClose}>
        {cancelText}
      </button>
    </section>
  </BottomSheet>
);

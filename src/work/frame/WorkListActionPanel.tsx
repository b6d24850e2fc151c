import { translate } from '~/i18n/translate';
import type { SheetChoice } from '~/ui/sheet/ActionSheet';
import '~/ui/sheet/ActionSheet.css';
import type { FramedBodyProps } from '~/ui/sheet/sheetBodies';

interface WorkListActionPanelProps extends FramedBodyProps {
  actions?: Omit<SheetChoice, 'onSelect'>[];
  cancelText?: string;
}

/** The same choices inside the host's layer: what is chosen travels back to the page that asked. */
export function WorkListActionPanel({
  actions = [],
  cancelText = translate('work.cancel'),
  onAction,
}: WorkListActionPanelProps) {
  return (
    <div className="orvex-work-list-action-panel orvex-work-list-action-content">
      <div className="orvex-work-project-sheet-actions">
        {actions.map(({ id, label, ariaLabel, title, disabled, danger }) => (
          <button
            type="button"
            key={id}
            className={danger ? 'danger' : undefined}
            aria-label={ariaLabel}
            title={title}
            disabled={disabled}
            onClick={() => onAction?.({ name: 'select', payload: { id } })}
          >
            {label}
          </button>
        ))}
      </div>
      <button
        type="button"
        className="orvex-work-project-sheet-cancel"
        onClick={() => onAction?.({ name: 'cancel' })}
      >
        {cancelText}
      </button>
    </div>
  );
}

import { useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useModal } from '~/ui/layer/useModal';
import { placeRowMenu } from './placeRowMenu';
import './SessionRowMenu.css';

interface SessionRowMenuProps<Action extends string> {
  title: string;
  /** "delete" stands there in the colour of danger. */
  entries: { action: Action; label: string; isDisabled?: boolean }[];
  /** Where the row stood when it was pressed. */
  row: DOMRect;
  onChoose: (action: Action) => void;
  onClose: () => void;
}

/** What can be done with a row; it stands beside the row and goes with anything that moves the row. */
export function SessionRowMenu<Action extends string>({
  title,
  entries,
  row,
  onChoose,
  onClose,
}: SessionRowMenuProps<Action>) {
  const { t } = useTranslation();
  const modal = useModal({ label: title, onClose });
  const close = useRef(onClose);
  useEffect(() => {
    close.current = onClose;
  });
  useEffect(() => {
    const end = () => close.current();
    window.addEventListener('resize', end);
    window.addEventListener('scroll', end, true);
    return () => {
      window.removeEventListener('resize', end);
      window.removeEventListener('scroll', end, true);
    };
  }, []);

  return createPortal(
    <div className="session-row-menu">
      <span
        className="session-row-menu__row"
        style={{ top: row.top, left: row.left, width: row.width, height: row.height }}
      />
      <div {...modal} className="session-row-menu__card" style={placeRowMenu(row, entries.length)}>
        {entries.map(({ action, label, isDisabled }) => (
          <button
            type="button"
            key={action}
            className={action === 'delete' ? 'is-dangerous' : undefined}
            disabled={isDisabled}
            onClick={() => onChoose(action)}
          >
            {label}
          </button>
        ))}
      </div>
      <button
        type="button"
        className="session-row-menu__dismiss"
        aria-label={t('cancel')}
        onClick={onClose}
      />
    </div>,
    document.body,
  );
}

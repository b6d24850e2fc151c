import { useTranslation } from 'react-i18next';
import './ShareSelectionHeader.css';

interface ShareSelectionHeaderProps {
  selected: number;
  total: number;
  onSelectAll: (isAll: boolean) => void;
  onCancel: () => void;
}

/** Above a conversation whose rounds are being chosen for sharing. */
export function ShareSelectionHeader({ selected, total, onSelectAll, onCancel }: ShareSelectionHeaderProps) {
  const { t } = useTranslation();
  const isAll = total > 0 && selected === total;
  return (
    <header className="share-selection-header">
      <button
        type="button"
        role="checkbox"
        aria-checked={isAll}
        className="share-selection-header__all"
        onClick={() => onSelectAll(!isAll)}
      >
        <span className="share-selection-header__tick" aria-hidden="true">
          {isAll && '✓'}
        </span>
        {t('shareSelectAll')}
      </button>
      <span>{t('shareSelectedRounds', { count: selected })}</span>
      <button type="button" className="share-selection-header__cancel" onClick={onCancel}>
        {t('cancel')}
      </button>
    </header>
  );
}

import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { PickedSecurity } from '../entry/PickedSecurity';
import { QuantityFields } from '../entry/QuantityFields';
import { SecurityPicker } from '../entry/SecurityPicker';
import './AddRowPanel.css';
import { type EnteredRow, enterNewRow } from './enteredRow';

interface AddRowPanelProps {
  /** What has been entered so far; undefined until a security is chosen. */
  row: EnteredRow | undefined;
  onChange: (row: EnteredRow | undefined) => void;
  onCancel: () => void;
  onAdd: (row: EnteredRow) => void;
}

/** Finds a security and takes down how much of it there is. */
export function AddRowPanel({ row, onChange, onCancel, onAdd }: AddRowPanelProps) {
  const { t } = useTranslation();
  const [keyword, search] = useState('');

  if (!row) {
    return (
      <div className="portfolio-builder__add">
        <SecurityPicker
          keyword={keyword}
          onSearch={search}
          onPick={(security) => onChange(enterNewRow(security))}
        />
        <Button isSmall className="portfolio-builder__cancel" onClick={onCancel}>
          {t('assetsHoldingsEditCancel')}
        </Button>
      </div>
    );
  }
  return (
    <div className="portfolio-builder__add">
      <PickedSecurity security={row} onDrop={() => onChange(undefined)} />
      <QuantityFields
        quantity={row.quantity}
        price={row.cost}
        onQuantity={(quantity) => onChange({ ...row, quantity })}
        onPrice={(cost) => onChange({ ...row, cost })}
      />
      <Button onClick={() => onAdd(row)}>{t('assetsHoldingsBuilderAddRowConfirm')}</Button>
    </div>
  );
}

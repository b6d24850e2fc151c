import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { showToast } from '~/ui/showToast';
import { PickedSecurity } from '../entry/PickedSecurity';
import { QuantityFields } from '../entry/QuantityFields';
import { SecurityPicker } from '../entry/SecurityPicker';
import './AddRowPanel.css';
import { readRow } from './enteredRow';
import type { PortfolioBuilderRow } from './PortfolioBuilder';

interface AddRowPanelProps {
  onCancel: () => void;
  onAdd: (row: PortfolioBuilderRow) => void;
}

/** Finds a security and takes down how much of it there is. */
export function AddRowPanel({ onCancel, onAdd }: AddRowPanelProps) {
  const { t } = useTranslation();
  const [keyword, search] = useState('');
  const [security, pick] = useState<{ code: string; name: string }>();
  const [quantity, setQuantity] = useState('');
  const [cost, setCost] = useState('');

  if (!security) {
    return (
      <div className="portfolio-builder__add">
        <SecurityPicker keyword={keyword} onSearch={search} onPick={pick} />
        <Button isSmall className="portfolio-builder__cancel" onClick={onCancel}>
          {t('assetsHoldingsEditCancel')}
        </Button>
      </div>
    );
  }
  const add = () => {
    const row = readRow({ code: security.code, name: security.name, quantity, cost });
    if (row) onAdd(row);
    else void showToast(t('assetsHoldingsAddInvalid'), { icon: 'fail' });
  };
  return (
    <div className="portfolio-builder__add">
      <PickedSecurity security={security} onDrop={() => pick(undefined)} />
      <QuantityFields quantity={quantity} price={cost} onQuantity={setQuantity} onPrice={setCost} />
      <Button onClick={add}>{t('assetsHoldingsBuilderAddRowConfirm')}</Button>
    </div>
  );
}

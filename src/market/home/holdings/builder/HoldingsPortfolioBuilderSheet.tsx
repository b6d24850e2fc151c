import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import type { SheetBodyProps } from '~/ui/sheet/sheetBodies';
import { showToast } from '~/ui/showToast';
import { useTapPause } from '~/ui/touch/useTapPause';
import { HoldingField } from '../entry/HoldingField';
import { FormSheet } from '~/ui/sheet/FormSheet';
import { QuantityFields } from '../entry/QuantityFields';
import { readEntry } from '../entry/readEntry';
import { useSheetState } from '../entry/useSheetState';
import { AddRowPanel } from './AddRowPanel';
import { type EnteredRow, enterRow, readRow } from './enteredRow';
import './HoldingsPortfolioBuilderSheet.css';
import type { PortfolioBuilderData, PortfolioBuilderResult } from './PortfolioBuilder';

const DEFAULT_CASH = 100_000;

const TITLE_KEYS = {
  manual: 'assetsHoldingsBuilderTitleManual',
  simulated: 'assetsHoldingsBuilderTitleSimulated',
  walkthrough: 'assetsHoldingsBuilderTitleWalkthrough',
};

const fail = (reason: string) => void showToast(reason, { icon: 'fail' });

/** Names a new portfolio and lists what it begins with. */
export function HoldingsPortfolioBuilderSheet({
  data: { mode, initialRows = [], nameDefault = '', cashDefault, submitting = false },
  visible,
  onClose,
  afterClose,
  onAction,
}: SheetBodyProps<PortfolioBuilderData>) {
  const { t } = useTranslation();
  const [entries, change] = useSheetState(visible, () => ({
    name: nameDefault,
    cash: String(cashDefault ?? DEFAULT_CASH),
    rows: initialRows.map(enterRow),
    isAdding: false,
    added: undefined as EnteredRow | undefined,
  }));
  const { name, cash, rows, isAdding, added } = entries;
  const removal = useTapPause();
  const isSimulated = mode === 'simulated';

  const changeRow = (row: EnteredRow, changed: Partial<EnteredRow>) =>
    change({ rows: rows.map((one) => (one === row ? { ...row, ...changed } : one)) });

  const add = (row: EnteredRow) => {
    if (readRow(row)) change({ rows: [row, ...rows], isAdding: false, added: undefined });
    else fail(t('assetsHoldingsAddInvalid'));
  };
  const remove = (row: EnteredRow) => {
    if (!removal.isOver()) return;
    removal.begin();
    change({ rows: rows.filter((one) => one !== row) });
  };

  const confirm = () => {
    // What has been filled in counts, also without its own button.
    const read = [...(added ? [added] : []), ...rows].map(readRow);
    const isComplete = read.every((row) => row !== undefined);
    const startingCash = cash.trim() ? readEntry(cash) : 0;
    if (!name.trim()) fail(t('assetsHoldingsAddGroupPlaceholder'));
    else if (!isSimulated && !read.length) fail(t('assetsHoldingsBuilderEmptyRows'));
    else if (!isComplete) fail(t('assetsHoldingsAddInvalid'));
    else if (isSimulated && Number.isNaN(startingCash)) fail(t('RechargeCustomAmountInvalidTitle'));
    else {
      const payload: PortfolioBuilderResult = {
        name: name.trim(),
        cash: isSimulated ? startingCash : undefined,
        rows: read,
      };
      onAction({ name: 'confirm', payload });
    }
  };

  return (
    <FormSheet
      title={t(TITLE_KEYS[mode] ?? TITLE_KEYS.manual)}
      visible={visible}
      onClose={onClose}
      afterClose={afterClose}
      isSaving={submitting}
      save={{
        label: t('assetsHoldingsBuilderConfirm'),
        busyLabel: t('assetsHoldingsAddSaving'),
        onClick: confirm,
      }}
    >
      <HoldingField
        label={t('assetsHoldingsEditName')}
        value={name}
        placeholder={t('assetsHoldingsAddGroupPlaceholder')}
        onChange={(text) => change({ name: text })}
      />
      {isSimulated && (
        <HoldingField
          label={t('assetsHoldingsSimulatedCashLabel')}
          value={cash}
          placeholder={String(DEFAULT_CASH)}
          isNumber
          onChange={(text) => change({ cash: text })}
        />
      )}
      <div className="portfolio-builder__rows-head">
        <h3>{t('assetsHoldingsBuilderRowsTitle')}</h3>
        {!isAdding && (
          <Button isSmall onClick={() => change({ isAdding: true })}>
            + {t('assetsHoldingsAdd')}
          </Button>
        )}
      </div>
      {isAdding && (
        <AddRowPanel
          row={added}
          onChange={(row) => change({ added: row })}
          onCancel={() => change({ isAdding: false })}
          onAdd={add}
        />
      )}
      {rows.map((row) => (
        <section key={row.id} className="portfolio-builder__row" aria-label={row.name}>
          <div className="portfolio-builder__row-head">
            <strong>{row.name}</strong>
            <span>{row.code}</span>
            <IconButton
              icon="close"
              label={`${t('assetsHoldingsDelete')} ${row.name}`}
              onClick={() => remove(row)}
            />
          </div>
          <QuantityFields
            quantity={row.quantity}
            price={row.cost}
            onQuantity={(quantity) => changeRow(row, { quantity })}
            onPrice={(cost) => changeRow(row, { cost })}
          />
        </section>
      ))}
      {!rows.length && !isAdding && (
        <p className="portfolio-builder__empty">{t('assetsHoldingsBuilderEmptyRows')}</p>
      )}
    </FormSheet>
  );
}

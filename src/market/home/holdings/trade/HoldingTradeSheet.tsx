import { useTranslation } from 'react-i18next';
import type { HoldingRecord } from '~/market/data/api/holdingRecords';
import { formatPlainNumber } from '~/market/data/api/holdingTexts';
import { replyFailureMessage } from '~/market/data/api/portfolioRecords';
import { buildHoldingFlowRow } from '~/market/data/api/portfolioRequests';
import { changeHoldingFlows } from '~/market/data/api/portfolios';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { FormSheet } from '~/ui/sheet/FormSheet';
import { PickedSecurity } from '../entry/PickedSecurity';
import { QuantityFields } from '../entry/QuantityFields';
import { readEntry } from '../entry/readEntry';
import { SecurityPicker } from '../entry/SecurityPicker';
import { useSheetState } from '../entry/useSheetState';
import { CashFlowModeDialog } from './CashFlowModeDialog';
import './HoldingTradeSheet.css';
import type { CashFlowRule } from './useCashFlowMode';

interface Trade {
  keyword: string;
  security?: { code: string; name: string };
  side: 'buy' | 'sell';
  quantity: string;
  price: string;
  /** The portfolio has no cash rule yet: its owner is asked for one. */
  isAskingMode: boolean;
}

const newTrade = (): Trade => ({ keyword: '', side: 'buy', quantity: '', price: '', isAskingMode: false });

const SIDES = [
  { side: 'buy', labelKey: 'assetsHoldingsSideBuy' },
  { side: 'sell', labelKey: 'assetsHoldingsSideSell' },
] as const;

interface HoldingTradeSheetProps {
  visible: boolean;
  onClose: () => void;
  onSaved: () => void;
  portfolioId: string;
  /** YYYYMMDD. */
  changeDate: string;
  holdings: readonly HoldingRecord[];
  cashRule: CashFlowRule;
}

const fail = (reason: string) => void showToast(reason, { icon: 'fail' });

/** Records one purchase or sale. */
export function HoldingTradeSheet({
  visible,
  onClose,
  onSaved,
  portfolioId,
  changeDate,
  holdings,
  cashRule,
}: HoldingTradeSheetProps) {
  const { t } = useTranslation();
  const [trade, change] = useSheetState(visible, newTrade);
  const { busyId, run } = useBusyAction();
  const { security, side, isAskingMode } = trade;
  const [quantity, price] = [readEntry(trade.quantity), readEntry(trade.price)];

  /** Why the trade can't be; undefined when it can. */
  const findFault = (): string | undefined => {
    if (!security) return t('assetsHoldingsAddPickSymbol');
    const isFilled = [quantity, price].every((number) => Number.isFinite(number) && number > 0);
    if (!isFilled) return t('assetsHoldingsAddInvalid');
    const held = holdings.find(({ code }) => code === security.code)?.quantityValue ?? 0;
    if (side === 'buy' || held >= quantity) return undefined;
    return t('assetsHoldingsSellInsufficient', {
      current: formatPlainNumber(held),
      target: formatPlainNumber(quantity),
    });
  };

  /** Resolves with what the service has against it; null when the trade is recorded. */
  const send = async (mode: 'transfer' | 'trade') => {
    const row = buildHoldingFlowRow({ code: '', name: '', ...security, quantity, price, side, mode });
    const reply = await changeHoldingFlows([row], { portfolioId, portfolioChangeDate: changeDate });
    // Without an answer nobody knows: told as failed, the trade would be recorded twice.
    if (!reply) {
      onSaved();
      return t('assetsHoldingsAddUnknown');
    }
    return replyFailureMessage(reply);
  };
  const tell = (outcome: 'unset' | string | null) => {
    if (outcome === 'unset') return;
    if (outcome !== null) {
      fail(outcome || t('assetsHoldingsAddFailed'));
      return;
    }
    void showToast(`${t('assetsHoldingsAddSuccess')}，${t('assetsHoldingsAddDelayHint')}`, {
      icon: 'success',
    });
  };
  const finish = (outcome: 'unset' | string | null) => {
    change({ isAskingMode: outcome === 'unset' });
    if (outcome !== null) return;
    onSaved();
    onClose();
  };

  const then = { tell, onSuccess: finish, onError: () => fail(t('assetsHoldingsAddFailed')) };
  // One runner for both: whatever is tapped meanwhile, a trade is recorded once.
  const save = () => {
    const fault = findFault();
    if (fault) {
      fail(fault);
      return;
    }
    const record = async () => {
      const mode = await cashRule.resolveMode();
      return mode === 'unset' ? mode : send(mode);
    };
    void run('trade', record, then);
  };
  const chooseMode = (mode: 'transfer' | 'trade') =>
    void run('trade', async () => ((await cashRule.setMode(mode)) ? send(mode) : 'unset'), then);

  return (
    <FormSheet
      title={t('assetsHoldingsAdd')}
      visible={visible}
      onClose={onClose}
      isSaving={busyId !== null}
      save={{
        label: t('assetsHoldingsAddSave'),
        busyLabel: t('assetsHoldingsAddSaving'),
        isDisabled: !security,
        onClick: save,
      }}
    >
      {security ? (
        <>
          <PickedSecurity security={security} onDrop={() => change({ security: undefined })} />
          <div className="holdings-side" role="group" aria-label={t('assetsHoldingsSideLabel')}>
            <span>{t('assetsHoldingsSideLabel')}</span>
            {SIDES.map((option) => (
              <button
                key={option.side}
                type="button"
                className={`holdings-side__option${option.side === side ? ' is-active' : ''}`}
                aria-pressed={option.side === side}
                onClick={() => change({ side: option.side })}
              >
                {t(option.labelKey)}
              </button>
            ))}
          </div>
          <QuantityFields
            quantity={trade.quantity}
            price={trade.price}
            priceLabel={t('assetsHoldingsTradePrice')}
            onQuantity={(text) => change({ quantity: text })}
            onPrice={(text) => change({ price: text })}
          />
        </>
      ) : (
        <SecurityPicker
          keyword={trade.keyword}
          onSearch={(keyword) => change({ keyword })}
          onPick={({ code, name }) => change({ security: { code, name }, quantity: '', price: '' })}
        />
      )}
      <CashFlowModeDialog
        visible={isAskingMode}
        submitting={busyId !== null}
        onClose={() => change({ isAskingMode: false })}
        onConfirm={chooseMode}
      />
    </FormSheet>
  );
}

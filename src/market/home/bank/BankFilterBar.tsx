/*
 * Lets the reader choose banks and currencies, each in a bottom sheet behind a button that sums up
 * the choice. The choices belong to the parent: the bar receives them, reports each change at once
 * through its callbacks, and holds nothing but whether a sheet is open. Filter is the frame that
 * both share, and choiceText writes the summary on the button.
 */
import { type ReactNode, useState } from 'react';
import { Button } from '~/ui/controls/Button';
import { ListRow } from '~/ui/controls/ListRow';
import { Icon } from '~/ui/icons/Icon';
import { useLoad } from '~/ui/load/useLoad';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import './BankFilterBar.css';
import { CURRENCY_OPTIONS, type SalesAgency, withKeyToggled } from './bankOptions';
import { BankPicker } from './BankPicker';
import { loadSalesAgencies } from './queryBankProducts';

export interface BankFilters {
  /** Names of the banks that sell. */
  banks: readonly string[];
  /** As commands name them. */
  currencies: readonly string[];
}

interface BankFilterBarProps extends BankFilters {
  onBanksChange: (banks: string[]) => void;
  onCurrenciesChange: (currencies: string[]) => void;
}

/** 招商银行等3项. */
export function choiceText(chosen: readonly string[], all: string): string {
  // None chosen means no restriction, so the text for "all" is shown. One is shown by name, and
  // three as the first name with 等3项.
  if (chosen.length === 0) return all;
  return chosen.length === 1 ? chosen[0] : `${chosen[0]}等${chosen.length}项`;
}

/**
 * One array for all renders, so the picker doesn't get a new list each time while the banks are
 * loading.
 */
const NO_BANKS: SalesAgency[] = [];

interface FilterProps {
  title: string;
  text: string;
  /**
   * Shown in brackets on the confirm button, and left out at 0.
   */
  count: number;
  onReset: () => void;
  children: ReactNode;
}

/** A choice and the sheet in which it is made; it holds from the first tap on. */
function Filter({ title, text, count, onReset, children }: FilterProps) {
  // Closing changes nothing but this. The confirm button, the heading's close button and the
  // sheet's own closing all do the same, and none of them takes a choice back.
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <>
      <button
        type="button"
        className="bank-filter__tag"
        aria-haspopup="dialog"
        onClick={() => setIsOpen(true)}
      >
        <span>{text}</span>
        <Icon name="down" size={14} />
      </button>
      <BottomSheet title={title} visible={isOpen} onClose={close}>
        <SheetHeading title={title} closeLabel="关闭" onClose={close} />
        {children}
        <footer className="bank-filter__buttons">
          <Button onClick={onReset}>重置</Button>
          <Button kind="filled" onClick={close}>
            确定{count > 0 && ` (${count})`}
          </Button>
        </footer>
      </BottomSheet>
    </>
  );
}

/** Whose offers are shown, and in which money. */
export function BankFilterBar({ banks, currencies, onBanksChange, onCurrenciesChange }: BankFilterBarProps) {
  // Asked for when the bar appears, not when the sheet opens, so the list may be there by the
  // first tap.
  const agencies = useLoad('sales agencies', loadSalesAgencies);
  // The choice is kept as keys, but the button shows labels. A key that has no option adds an
  // empty list and so disappears from the text.
  const currencyLabels = currencies.flatMap(
    (chosen) => CURRENCY_OPTIONS.find(({ key }) => key === chosen)?.label ?? [],
  );
  // Resetting passes an empty list to the parent and leaves the sheet open. Banks are summed up by
  // the chosen values themselves, since these are already names, while currencies go through their
  // labels.
  return (
    <div className="bank-filter">
      <Filter
        title="选择银行"
        text={choiceText(banks, '全部银行')}
        count={banks.length}
        onReset={() => onBanksChange([])}
      >
        <BankPicker banks={agencies.data ?? NO_BANKS} chosen={banks} onChange={onBanksChange} />
      </Filter>
      <Filter
        title="选择币种"
        text={choiceText(currencyLabels, '全部币种')}
        count={currencies.length}
        onReset={() => onCurrenciesChange([])}
      >
        <div className="bank-filter__options">
          {CURRENCY_OPTIONS.map(({ key, label }) => (
            <ListRow
              key={key}
              title={label}
              isSelected={currencies.includes(key)}
              onClick={() => onCurrenciesChange(withKeyToggled(currencies, key))}
            />
          ))}
        </div>
      </Filter>
    </div>
  );
}

import { useTranslation } from 'react-i18next';
import { ListRow } from '~/ui/controls/ListRow';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import './CurrencySheet.css';
import { HOLDINGS_CURRENCIES } from './holdingsCurrencies';

interface CurrencySheetProps {
  visible: boolean;
  currency: string;
  onClose: () => void;
  onPick: (code: string) => void;
}

export function CurrencySheet({ visible, currency, onClose, onPick }: CurrencySheetProps) {
  const { t } = useTranslation();
  const title = t('assetsHoldingsCurrency');
  return (
    <BottomSheet title={title} visible={visible} onClose={onClose}>
      <SheetHeading title={title} closeLabel={t('assetsHoldingsEditCancel')} onClose={onClose} />
      <div className="holdings-currencies">
        {HOLDINGS_CURRENCIES.map(({ code, label }) => (
          <ListRow
            key={code}
            title={label}
            description={code}
            isSelected={code === currency}
            onClick={() => {
              onPick(code);
              onClose();
            }}
          />
        ))}
      </div>
    </BottomSheet>
  );
}

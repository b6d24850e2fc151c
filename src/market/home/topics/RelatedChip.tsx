import { memo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import type { QuoteSummary } from '~/market/data/quotes/buildQuoteSummaryMap';
import { PriceFlash } from '~/market/data/quotes/PriceFlash';
import { BubbleMenu } from '~/ui/menu/BubbleMenu';
import { ChangeBadge } from './ChangeBadge';
import { changeLabel, parseChangeNumber } from './changeNumber';
import type { RelatedChipData } from './relatedChipData';
import './RelatedChips.css';

/** What the chat hears of a security. */
export interface ChatStockPayload {
  name: string;
  zoltCode: string;
  changeText: string;
  currentPrice?: string;
  securityType: string;
}

export interface ChipActions {
  onAdd: (zoltCode: string) => void;
  onAddToChat?: (stock: ChatStockPayload) => void;
  onOpen?: (zoltCode: string) => void;
  /** Whose addition to the watchlist is under way. */
  savingCodes: ReadonlySet<string>;
}

interface RelatedChipProps extends ChipActions {
  chip: RelatedChipData;
  quote?: QuoteSummary;
}

const MENU_WIDTH = 144;

const quotedChange = (quote?: QuoteSummary) => parseChangeNumber(quote?.changeText.replace(/[%,，\s]/g, ''));

/** A related security with its change, and what one can do with it. */
export const RelatedChip = memo(function RelatedChip({
  chip,
  quote,
  onAdd,
  onAddToChat,
  onOpen,
  savingCodes,
}: RelatedChipProps) {
  const { t } = useTranslation();
  const button = useRef<HTMLButtonElement>(null);
  const [menuAnchor, setMenuAnchor] = useState<Element | null>(null);
  const { type, zoltCode } = chip;
  const name = quote?.name || chip.name || zoltCode;
  const change = quote?.changeText || chip.change;
  const moved = quotedChange(quote);
  const content = (
    <>
      <PriceFlash price={moved ?? 0} enabled={moved !== null} />
      <span className="related-chip__name">{name}</span>
      <ChangeBadge change={change} trend={quote && (quote.trend || 'flat')} />
    </>
  );
  if (!zoltCode) return <span className="related-chip">{content}</span>;

  const openMenu = () => {
    trackAssetsEvent('hotTopics.related.view', { target_detail_info: zoltCode });
    setMenuAnchor(button.current);
  };
  return (
    <>
      <button
        ref={button}
        type="button"
        className="related-chip"
        aria-haspopup="dialog"
        aria-expanded={menuAnchor !== null}
        onClick={openMenu}
      >
        {content}
      </button>
      {menuAnchor && (
        <BubbleMenu
          label={name}
          anchor={menuAnchor}
          width={MENU_WIDTH}
          onClose={() => setMenuAnchor(null)}
          actions={[
            {
              label: t('assetsHotTopicAddToSector'),
              icon: 'addToList',
              isDisabled: savingCodes.has(zoltCode),
              onSelect() {
                trackAssetsEvent('hotTopics.stock.add-to-watchlist', { target_detail_info: zoltCode });
                onAdd(zoltCode);
              },
            },
            {
              label: t('assetsHotTopicAddToChat'),
              icon: 'newChat',
              onSelect() {
                trackAssetsEvent('hotTopics.stock.add-to-chat', { target_detail_info: zoltCode });
                onAddToChat?.({
                  name,
                  zoltCode,
                  changeText: change && changeLabel(change),
                  ...(quote?.currentPrice && { currentPrice: quote.currentPrice }),
                  securityType: type === 'index' ? '指数' : '',
                });
              },
            },
            {
              label: t('assetsHotTopicViewDetail'),
              icon: 'open',
              onSelect() {
                trackAssetsEvent('hotTopics.stock.view-detail', { target_detail_info: zoltCode });
                onOpen?.(zoltCode);
              },
            },
          ]}
        />
      )}
    </>
  );
});

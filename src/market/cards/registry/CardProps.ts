/*
 * Types the props that `StockCardList` hands to whichever card it draws.
 */
import type { SecurityQuote } from '~/market/detail/quote/SecurityQuote';
import type { SectionItemKind, SectionItem } from '../frame/SectionProps';
import type { CardKey } from './cardDescriptors';

/** What every card is given. */
export interface CardProps {
  cardKey: CardKey;
  title: string;
  zoltCode: string;
  quote?: Partial<SecurityQuote>;
  /**
   * Optional: without it `FundAnnouncementCard` still lists its rows, but they don't open.
   */
  onItemClick?: (item: SectionItem, kind?: SectionItemKind) => void;
  onSecurityClick?: (zoltCode: string) => void;
}

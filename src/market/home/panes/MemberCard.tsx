import type { IndexQuoteRow } from '~/market/data/lists/listRows';
import { PaneDayLine, type PaneLook, type PlaceMinutes } from './PaneSparkline';
import { QuoteCard } from './QuoteCard';
import { commodityPriceText, memberQuote, type SectorMember, signedText } from './sectorMembers';

interface MemberCardProps {
  member: SectorMember;
  live?: IndexQuoteRow;
  /** What the price is for. */
  unit?: string;
  /** Decimals differ from market to market. */
  priceText?: (price: number | null) => string;
  changeText?: (change: number | null) => string;
  market: string;
  active: boolean;
  look: PaneLook;
  place?: PlaceMinutes;
  onOpen: () => void;
}

const twoDecimals = (change: number | null) => signedText(change, 2);

/** Something of a list, as it does now and did over the day. */
export function MemberCard({
  member,
  live,
  unit,
  priceText = commodityPriceText,
  changeText = twoDecimals,
  onOpen,
  ...line
}: MemberCardProps) {
  const { code, name, price, change, changeRateText, trend } = memberQuote(member, live);
  return (
    <QuoteCard
      name={name}
      unit={unit}
      price={priceText(price)}
      changes={[changeText(change), changeRateText]}
      trend={trend}
      onOpen={onOpen}
    >
      <PaneDayLine code={code} trend={trend} {...line} />
    </QuoteCard>
  );
}

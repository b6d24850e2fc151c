import { queryRows } from '~/market/data/lists/queryRows';
import { useLoad } from '~/ui/load/useLoad';
import type { SectionProps } from '~/market/cards/frame/SectionProps';
import {
  buildConstituentQuery,
  buildDealPriceQuery,
  buildRelatedSectorQuery,
  parseConstituentRows,
  parseDealPriceRows,
  parseRelatedSectorRows,
  type RelatedSectorRow,
} from './tradeRows';
import { useStockTickStream } from './useStockTickStream';

const useDealPriceLadder = (zoltCode: string) =>
  useLoad(buildDealPriceQuery(zoltCode), async () =>
    parseDealPriceRows(await queryRows(buildDealPriceQuery(zoltCode)), zoltCode),
  );

const useRelatedSectors = (zoltCode: string) =>
  useLoad(buildRelatedSectorQuery(zoltCode), async () =>
    parseRelatedSectorRows(await queryRows(buildRelatedSectorQuery(zoltCode))),
  );

const useSectorConstituents = (sector: RelatedSectorRow | undefined) =>
  useLoad(buildConstituentQuery(sector), async () =>
    parseConstituentRows(await queryRows(buildConstituentQuery(sector))),
  );

/** What the section of trades will show: each trade, and how much was traded at each price. */
export function DealSources({ zoltCode }: SectionProps) {
  useStockTickStream(zoltCode);
  useDealPriceLadder(zoltCode);
  return null;
}

const size = ({ changeRange }: RelatedSectorRow) => Math.abs(changeRange ?? 0);

/** What the section of sectors will show: those of the security, and who else is in the one that moves most. */
export function SectorSources({ zoltCode }: SectionProps) {
  const sectors = useRelatedSectors(zoltCode).data ?? [];
  useSectorConstituents([...sectors].sort((one, other) => size(other) - size(one))[0]);
  return null;
}

/*
 * Shows cards for the metals by section, and below them a ranking of the companies in the gold
 * theme. MetalsPane loads the theme, joins its member codes to the fixed metal codes and takes
 * live data for all of them from one map. The cards read that map directly, while the ranking gets
 * quotes in which each member is merged with its live entry. Until the theme is loaded, the metals
 * work alone and the ranking has no members.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { slotIndexIn } from '~/market/data/calendar/tradingSessionCalendar';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { useLoad } from '~/ui/load/useLoad';
import { useReturnState } from '~/ui/useReturnState';
import '../marketPanes.css';
import { MemberCard } from '../MemberCard';
import { type PaneLook, PaneTwoDayLine, placesInTurn, type PlaceMinutes } from '../PaneSparkline';
import { QuoteCards } from '../QuoteCards';
import { type RankLineProps, RankTable } from '../RankTable';
import { RankTabs } from '../RankTabs';
import { commodityPriceText, memberQuote, type MemberQuote } from '../sectorMembers';
import { useLiveIndexMap } from '../useLiveIndexMap';
import { useOpenFromList } from '../useOpenFromList';
import { loadGoldTheme, METAL_RANK_TABS, type MetalRank, rankGoldTheme } from './goldTheme';
import { METAL_CODES, METAL_LIST, METAL_SECTIONS } from './metalSections';

const CARD_LOOK: PaneLook = {
  width: 88,
  height: 28,
  // One percent of the price, so 400 gives 4; a price of 0 gives 1, which keeps the span from
  // being zero.
  spanOfEqual: (price) => 0.01 * Math.abs(price) || 1,
  shade: 0.12,
};
const ROW_LOOK: PaneLook = { width: 58, height: 28, margin: 3, isFixed: true };

/** Each minute at its place in the metal's own day, which may begin on the evening before. */
export const placeMetalMinutes: PlaceMinutes = (points, profile) => {
  // Without a profile there are no slots to match, and the fallback at the end decides.
  const slots = profile?.slots ?? [];
  const known = points.filter(({ price }) => Number.isFinite(price));
  // `part` is the place within the day from 0 to 1: slot 2 of five slots gives 2 / 4 = 0.5. A time
  // outside the slots has a negative index and is filtered out; the divisor is at least 1 for
  // profiles with one slot or none.
  const placed = known
    .map(({ time, price }) => ({ price, part: slotIndexIn(time, slots) / Math.max(slots.length - 1, 1) }))
    .filter(({ part }) => part >= 0);
  // If no minute fits the profile, the finite prices are handed on in their order, so there can
  // still be a line. One match is enough to use the slots, and the minutes that don't fit are then
  // left out.
  return placed.length ? placed : placesInTurn(known.map(({ price }) => price));
};

/**
 * Defined outside the component on purpose: a new function on each render would be a new component
 * type to React, which would mount every line again.
 */
const GoldThemeLine = (line: RankLineProps) => <PaneTwoDayLine {...line} look={ROW_LOOK} />;

interface GoldThemeRankingProps {
  quotes: readonly MemberQuote[];
  popular: readonly string[];
  active: boolean;
}

function GoldThemeRanking({ quotes, popular, active }: GoldThemeRankingProps) {
  const { t } = useTranslation();
  const openFromList = useOpenFromList('market-gold');
  // Starts with the 'hot' ranking and is kept under this name by useReturnState.
  const [rank, setRank] = useReturnState<MetalRank>('metal rank', 'hot');
  // Feeds both the table and openFromList, so the list that opens has the order the reader has
  // just seen.
  const shown = rankGoldTheme(quotes, popular, rank);
  const title = t('stockHomeMarketGoldSectionConcept');
  return (
    <Card>
      <SectionHeader title={title} />
      <RankTabs label={title} tabs={METAL_RANK_TABS} chosen={rank} onChoose={setRank} />
      <RankTable
        heads={[
          t('stockHomeMarketGoldColName'),
          t('stockHomeMarketGoldColChart'),
          t('stockHomeMarketGoldColPrice'),
          t('stockHomeMarketGoldColChange'),
        ]}
        rows={shown.map(({ code, name, price, changeRateText, trend }) => ({
          code,
          name,
          price: commodityPriceText(price),
          figure: changeRateText,
          trend,
        }))}
        tab={rank}
        active={active}
        Line={GoldThemeLine}
        onOpen={(code) => openFromList(code, shown, '黄金市场')}
      />
    </Card>
  );
}

/** Gold and silver, and the companies that live on them. */
export function MetalsPane({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const openFromList = useOpenFromList('market-gold');
  // The key is false while the pane isn't active, and the theme's name once it is.
  const theme = useLoad(active && 'gold theme', loadGoldTheme).data;
  // Memoized on the theme, so the live map gets the same array until the members change.
  const codes = useMemo(() => [...METAL_CODES, ...(theme?.members ?? []).map(({ code }) => code)], [theme]);
  const live = useLiveIndexMap(codes, active);
  // A metal without a unit gets an ideographic space, so `unit` isn't left undefined. The cards
  // open with the list of metals, the ranking with its own rows.
  return (
    <div className="market-pane">
      {METAL_SECTIONS.map(({ key, titleKey, items, units }) => (
        <QuoteCards key={key} title={t(titleKey)}>
          {items.map((item) => (
            <MemberCard
              key={item.code}
              member={item}
              live={live.get(item.code)}
              unit={units[item.code] ?? '\u3000'}
              market="commodity"
              active={active}
              look={CARD_LOOK}
              place={placeMetalMinutes}
              onOpen={() => openFromList(item.code, METAL_LIST, '黄金市场')}
            />
          ))}
        </QuoteCards>
      ))}
      <GoldThemeRanking
        quotes={(theme?.members ?? []).map((member) => memberQuote(member, live.get(member.code)))}
        popular={theme?.popular ?? []}
        active={active}
      />
    </div>
  );
}

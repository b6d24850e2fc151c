/*
 * Shows commodity quotes as cards, in sections that depend on the chosen group. Choosing a tab
 * picks the sections, one member list is loaded for each, and the codes of all lists together feed
 * one map of live quotes. Each card combines its loaded member with its live row, and opening it
 * passes on the list of its own section.
 */
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLoad } from '~/ui/load/useLoad';
import '../marketPanes.css';
import { MemberCard } from '../MemberCard';
import type { PaneLook } from '../PaneSparkline';
import { QuoteCards } from '../QuoteCards';
import { RankTabs } from '../RankTabs';
import { loadSectorMembers } from '../sectorMembers';
import { useLiveIndexMap } from '../useLiveIndexMap';
import { useOpenFromList } from '../useOpenFromList';
import { COMMODITY_GROUPS, type CommodityGroup } from './commodityGroups';

const LOOK: PaneLook = {
  width: 100,
  height: 30,
  margin: 3,
  marginTop: 5,
  // A line whose prices are all equal has no span of its own, so one percent of the price serves:
  // 80 gives 0.8. At price 0 that would be 0, and 1 steps in.
  spanOfEqual: (price) => 0.01 * Math.abs(price) || 1,
  shade: 0.22,
};
const CARDS = 6;

/** What the world digs up, burns and eats. */
export function CommodityPane({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const openFromList = useOpenFromList('market-commodity');
  const [chosen, setChosen] = useState<CommodityGroup>('global');
  const { sections } = COMMODITY_GROUPS.find(({ key }) => key === chosen) ?? COMMODITY_GROUPS[0];
  // The key is false while the pane is hidden. Promise.all keeps the order of the sections, which
  // is why a list can be found by its section's place; if one list fails, the whole load fails.
  const lists = useLoad(active && chosen, () =>
    Promise.all(sections.map(({ sector }) => loadSectorMembers({ sector, count: CARDS }))),
  ).data;
  // Memoized so that the live quotes get a new array of codes only when the lists change, not on
  // every render.
  const codes = useMemo(() => (lists ?? []).flat().map(({ code }) => code), [lists]);
  const live = useLiveIndexMap(codes, active);
  return (
    <div className="market-pane">
      <RankTabs
        label={t('stockHomeMarketCommodityTab')}
        tabs={COMMODITY_GROUPS}
        chosen={chosen}
        onChoose={setChosen}
      />
      {sections.map(({ titleKey, sector }, place) => (
        <QuoteCards key={sector} title={t(titleKey)}>
          {lists?.[place]?.map((member) => (
            <MemberCard
              key={member.code}
              member={member}
              live={live.get(member.code)}
              market="commodity"
              active={active}
              look={LOOK}
              onOpen={() => openFromList(member.code, lists[place], '商品市场')}
            />
          ))}
        </QuoteCards>
      ))}
    </div>
  );
}

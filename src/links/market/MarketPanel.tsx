/*
 * Shows the creatives of a category below a bar of categories and a search button. The page above
 * owns the list and the category; the panel only reports a choice through `onChoose`. `useSeen`
 * gathers whatever has been listed, and the panel draws all of it, hides what the current list
 * lacks and orders the rest by style, so cards stay mounted from one category to the next. Scroll
 * positions are remembered by `listKey`.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import { IconButton } from '~/ui/controls/IconButton';
import { PullToRefresh } from '~/ui/load/PullToRefresh';
import { useLoad } from '~/ui/load/useLoad';
import { useScrollPlace } from '~/ui/useReturnState';
import { type Creative, listCreativeCategories } from '../creativeApi';
import { ChipTabs } from './ChipTabs';
import { CreativeCard } from './CreativeCard';
import { CreativesEnd } from './CreativesEnd';
import type { CreativePages } from './useCreatives';
import { useOpenCreative } from './useOpenCreative';
import './linkPanels.css';

/** As the statistics call it, in every language. */
const TODAY = '今日';

interface MarketPanelProps {
  isShown: boolean;
  creatives: CreativePages;
  /** "" for all. */
  categoryId: string;
  onChoose: (categoryId: string) => void;
  /** Names the list, whose place is kept. */
  listKey: string;
}

/**
 * Everything that was ever listed, in one order for good: a live page that moves within the document would load anew, and
 * so would one that has left it.
 */
function useSeen(items: readonly Creative[]): readonly Creative[] {
  const [seen, setSeen] = useState<readonly Creative[]>([]);
  // With a and b seen and c and a listed, only c is fresh and the result is a, b, c. Order in the
  // current list plays no part here.
  const fresh = items.filter(({ id }) => !seen.some((one) => one.id === id));
  // Also ends the repetition: `setSeen` below runs while drawing, and the next pass finds nothing
  // fresh.
  if (!fresh.length) return seen;
  const all = [...seen, ...fresh];
  setSeen(all);
  return all;
}

/** What there is to send to clients, by category. */
export function MarketPanel({ isShown, creatives, categoryId, onChoose, listKey }: MarketPanelProps) {
  const { t } = useTranslation();
  const { list, hasLinks } = creatives;
  const items = list.data ?? [];
  const seen = useSeen(items);
  // Where each creative stands in the current list, with its newest data.
  const places = new Map(items.map((creative, place) => [creative.id, { creative, place }]));

  // The key is there only once `hasLinks` is true. Until categories arrive, the bar has just the
  // entry for today.
  const { data: categories = [], retry: readCategories } = useLoad(
    hasLinks && 'creative categories',
    listCreativeCategories,
  );
  // Every list asks for them, too: what had failed, or has changed since, comes with it.
  useEffect(() => readCategories(), [list.data, readCategories]);
  const category = categories.find(({ id }) => id === categoryId)?.name;
  // While the name of a chosen category isn't known, `undefined` is passed on and not `TODAY`,
  // which belongs to the empty id alone.
  const open = useOpenCreative(categoryId ? category : TODAY);
  const { openPage } = useOpenPage();
  const openSearch = () => {
    trackLinkAction('searchClick');
    const state = { fromLinkMarket: true };
    // Both ways tell the search page how to go back: `state` by one entry, `nativeSearch=1` by
    // leaving the page.
    openPage('/link/search', { independent: true, nativePath: '/link/search?nativeSearch=1', state });
  };
  // A tap on the category already chosen is tracked, too, but not reported.
  const choose = (id: string) => {
    trackLinkAction('categoryClick', {
      category_type: categories.find((one) => one.id === id)?.name ?? TODAY,
    });
    if (id !== categoryId) onChoose(id);
  };
  // Counts a view each time the panel comes to show, not while it is mounted behind another tab.
  useEffect(() => {
    if (isShown) trackLinkAction('listView');
  }, [isShown]);

  const box = useRef<HTMLDivElement>(null);
  // One map for the life of the panel, changed in place, because scrolling need not draw anything.
  const [scrolled] = useState(() => new Map<string, number>());
  // A layout effect runs before the browser paints, so another list never flashes at the old
  // position. One that was not scrolled yet starts at the top.
  useLayoutEffect(() => {
    if (box.current) box.current.scrollTop = scrolled.get(listKey) ?? 0;
  }, [listKey, scrolled]);
  const keepPlace = useScrollPlace('creatives');
  // Stays below the effect above: effects run in order, and that one would overwrite with 0
  // whatever position `keepPlace` sets at the start.
  useLayoutEffect(() => keepPlace(box.current), [keepPlace]);

  return (
    <section className="link-panel" aria-label={t('linkMarketTab')} hidden={!isShown}>
      <div className="link-panel__bar">
        <ChipTabs
          label={t('linkMarketCategories')}
          tabs={[
            { id: '', label: t('linkMarketToday') },
            ...categories.map(({ id, name }) => ({ id, label: name })),
          ]}
          chosen={categoryId}
          onChoose={choose}
        />
        <IconButton icon="search" label={t('linkMarketSearchPlaceholder')} onClick={openSearch} />
      </div>
      <div
        ref={box}
        className="link-panel__list"
        onScroll={({ currentTarget }) => scrolled.set(listKey, currentTarget.scrollTop)}
      >
        <PullToRefresh of={list}>
          <ul className="creative-cards">
            {seen.map((earlier) => {
              // What has left the list keeps its earlier data and gets no `place`, which hides its
              // card. The others show their newest data and take `place` as their order, though
              // their elements never move.
              const { creative = earlier, place } = places.get(earlier.id) ?? {};
              return (
                <CreativeCard
                  key={creative.id}
                  creative={creative}
                  onOpen={open}
                  hidden={place === undefined}
                  style={{ order: place }}
                />
              );
            })}
          </ul>
          <CreativesEnd creatives={creatives} />
        </PullToRefresh>
      </div>
    </section>
  );
}

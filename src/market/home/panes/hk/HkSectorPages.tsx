/*
 * Shows the strongest and the weakest sectors as blocks on two pages that scroll sideways, with
 * dots for the current page. Two live queries differ only in their order; sectorColumns arranges
 * either result, and the weak page is then mirrored. A page without rows is dropped, and the dots
 * appear only when both are there.
 */
import { useState, type UIEvent } from 'react';
import { useLiveQueryRows } from '~/market/data/lists/useLiveQueryRows';
import { TrendText } from '~/market/data/quotes/TrendText';
import { isWaiting } from '~/market/data/quotes/useLiveRows';
import { Placeholder } from '~/ui/load/Placeholder';
import { useTextScale } from '~/ui/useTextScale';
import { type HkSectorRow, hkSectorStatement, readHkSector, shortSectorName } from './hkRows';
import './HkSectorPages.css';

/**
 * The statement asks for up to eight rows; the first five are laid out.
 */
const MOST = 5;
/**
 * Multiplied by the text scale, so that the blocks grow with their labels.
 */
const HEIGHT_PX = 112;

/** The strongest stands at the left of its page, the weakest at the right of its own. */
export function sectorColumns(rows: readonly HkSectorRow[]): HkSectorRow[][] {
  // Each entry is a column and lists the ranks in it: the first three stand alone, the fourth and
  // fifth share one. Ranks without a row vanish and empty columns are removed, which the rendering
  // relies on when it takes `column[0]` as key.
  const places = [[0], [1], [2], [3, 4]];
  return places
    .map((column) => column.flatMap((place) => rows.slice(0, MOST)[place] ?? []))
    .filter((column) => column.length > 0);
}

/** The sectors at both ends of the day, a page each. */
export function HkSectorPages({ label, onOpen }: { label: string; onOpen: (code: string) => void }) {
  const strongest = useLiveQueryRows(hkSectorStatement('DESC'), readHkSector);
  const weakest = useLiveQueryRows(hkSectorStatement('ASC'), readHkSector);
  const [place, setPlace] = useState(0);
  const height = HEIGHT_PX * useTextScale();
  // Reversing puts the weakest at the right edge: ranks 1, 2, 3, 4+5 become 4+5, 3, 2, 1. It works
  // in place, but on an array that sectorColumns has just made.
  const pages = [
    { key: 'up', columns: sectorColumns(strongest.rows) },
    { key: 'down', columns: sectorColumns(weakest.rows).reverse() },
  ].filter(({ columns }) => columns.length > 0);
  // Has to stay below the hooks, so that they run on each render. The placeholder shows while the
  // strongest query is waiting; otherwise nothing is rendered.
  if (pages.length === 0) return isWaiting(strongest) && <Placeholder kind="cards" count={1} />;
  // Takes a page to be as wide as the scroller. At 250 of 390 pixels the quotient is 0.64, so the
  // second dot is lit from halfway on.
  const turn = ({ currentTarget: { scrollLeft, clientWidth } }: UIEvent<HTMLElement>) =>
    setPlace(Math.round(scrollLeft / clientWidth));
  return (
    <section aria-label={label}>
      <div className="hk-sectors" onScroll={turn}>
        {pages.map(({ key, columns }) => (
          <div key={key} className="hk-sectors__page" style={{ height }}>
            {columns.map((column) => (
              <div key={column[0].zoltCode} className="hk-sectors__column">
                {column.map(({ zoltCode, name, changeRateText, trend }) => (
                  <button
                    key={zoltCode}
                    type="button"
                    className={`hk-sectors__block is-${trend}`}
                    onClick={() => onOpen(zoltCode)}
                  >
                    <span>{shortSectorName(name)}</span>
                    <TrendText trend={trend}>{changeRateText}</TrendText>
                  </button>
                ))}
              </div>
            ))}
          </div>
        ))}
      </div>
      {pages.length > 1 && (
        <div className="hk-sectors__dots" aria-hidden>
          {pages.map(({ key }, page) => (
            <i key={key} className={page === place ? 'is-here' : undefined} />
          ))}
        </div>
      )}
    </section>
  );
}

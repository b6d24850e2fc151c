/*
 * Draws two treemap panels, the top sectors above the bottom ones. Each list is laid out by itself
 * in per cent of its panel, and each tile becomes a button placed by those numbers. Sizes and
 * tints are measured against the greatest values of the same list, so tiles of the two panels
 * can't be compared with each other.
 */
import { memo, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { HeatmapSector } from '~/market/data/lists/useSectorHeatmap';
import { TrendText } from '~/market/data/quotes/TrendText';
import { useTextScale } from '~/ui/useTextScale';
import { layoutSectorTiles, sectorTileColor } from './layoutSectorTiles';
import './SectorTreemap.css';

type OpenSector = (zoltCode: string) => void;

interface SectorTreemapPanelProps {
  sectors: readonly HeatmapSector[];
  onOpen: OpenSector;
}

/**
 * For text of normal size. It grows with the text scale, so a scale of 1.5 makes the panel 264
 * pixels high.
 */
const HEIGHT_PX = 176;
/** As high as a tile has to be for a long name, in per cent of the panel. */
const TWO_LINES = 30;

const percent = (number: number) => `${number.toFixed(2)}%`;

const SectorTreemapPanel = memo(function SectorTreemapPanel({ sectors, onOpen }: SectorTreemapPanelProps) {
  // The layout is in per cent, so a new text scale needs no new tiles; only another sectors array
  // does.
  const tiles = useMemo(() => layoutSectorTiles(sectors), [sectors]);
  const height = HEIGHT_PX * useTextScale();
  // Inside the loop, height is that of the tile in per cent and hides the panel's height in
  // pixels. A tile of 28 is below TWO_LINES and keeps its name to one line. The change loses a
  // leading plus, so '+2.15%' reads '2.15%', while a minus stays. Tapping a sector without a code
  // does nothing.
  return (
    <div className="sector-treemap" style={{ height }}>
      {tiles.map(({ sector, left, top, width, height, strength }) => (
        <button
          key={sector.zoltCode || sector.id}
          type="button"
          className="sector-treemap__tile"
          style={{
            left: percent(left),
            top: percent(top),
            width: percent(width),
            height: percent(height),
          }}
          onClick={() => sector.zoltCode && onOpen(sector.zoltCode)}
        >
          <span
            className="sector-treemap__face"
            style={{ backgroundColor: sectorTileColor(sector.trend, strength) }}
          >
            <span className={`sector-treemap__name ${height < TWO_LINES ? 'is-one-line' : ''}`}>
              {sector.name}
            </span>
            <TrendText trend={sector.trend}>{sector.changeText.replace(/^\+/, '')}</TrendText>
          </span>
        </button>
      ))}
    </div>
  );
});

interface SectorTreemapProps {
  top?: readonly HeatmapSector[];
  bottom?: readonly HeatmapSector[];
  onOpen: OpenSector;
}

/**
 * One shared array, so that a missing list looks the same at each render and the memoised panel
 * isn't drawn again.
 */
const NO_SECTORS: readonly HeatmapSector[] = [];

/** The strongest sectors over the weakest, each as large as the money that moves in it. */
export function SectorTreemap({ top = NO_SECTORS, bottom = NO_SECTORS, onOpen }: SectorTreemapProps) {
  const { t } = useTranslation();
  // Only when both lists are empty. With one of them filled, the other panel keeps its height and
  // has no tiles.
  if (top.length === 0 && bottom.length === 0) {
    return <p className="sector-treemap__empty">{t('assetsMarketSectorTreemapNoData')}</p>;
  }
  return (
    <div>
      <SectorTreemapPanel sectors={top} onOpen={onOpen} />
      <SectorTreemapPanel sectors={bottom} onOpen={onOpen} />
    </div>
  );
}

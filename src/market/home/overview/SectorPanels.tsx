/*
 * Shows sectors in two ways: as a treemap of the strongest and weakest, and as a table ranked by
 * the hook in descending order, with turnover and a short reason. The two panels share no data, as
 * each has its own hook. Opening a sector works alike in both: the event is tracked, then the
 * security is opened with an empty list.
 */
import { memo, useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import { useSectorHeatmap } from '~/market/data/lists/useSectorHeatmap';
import { useSectorRanking } from '~/market/data/lists/useSectorRanking';
import { isWaiting } from '~/market/data/quotes/useLiveRows';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Placeholder } from '~/ui/load/Placeholder';
import { RankingTable } from './RankingTable';
import { SectorTreemap } from './SectorTreemap';
import { turnoverText } from './turnoverText';
import { useOpenFromList } from '../panes/useOpenFromList';
import { useShortReasons } from './useShortReasons';

/**
 * With six sectors a treemap panel gets its special layout of three columns with two tiles each;
 * another number is split by halves instead.
 */
const SECTORS_EACH_WAY = 6;
/**
 * Also the number of placeholder lines, so the waiting card has as many lines as rows were asked
 * for.
 */
const HOT_BOARDS = 10;
/** Sectors have their reasons written to a pattern of their own. */
const SECTOR_REASONS = 'T410';

/** Where the market rises and falls. */
export const SectorHeatPanel = memo(function SectorHeatPanel() {
  const { t } = useTranslation();
  const openSecurity = useOpenFromList('market-overview');
  // Renamed because isWaiting is already the imported function that the other panel calls.
  const { top, bottom, isWaiting: isFirst } = useSectorHeatmap(SECTORS_EACH_WAY);
  const open = useCallback(
    (code: string) => {
      trackAssetsEvent('marketOverview.sectorHeatmap.view', { target_detail_info: code });
      openSecurity(code, [], '板块热力图');
    },
    [openSecurity],
  );
  return (
    <Card>
      <SectionHeader title={t('assetsMarketSectorHeatTitle')} />
      {isFirst ? (
        <Placeholder kind="cards" count={2} />
      ) : (
        <SectorTreemap top={top} bottom={bottom} onOpen={open} />
      )}
    </Card>
  );
});

/** The sectors that rise most. */
export const HotBoardsPanel = memo(function HotBoardsPanel() {
  const { t } = useTranslation();
  const openSecurity = useOpenFromList('market-overview');
  const ranking = useSectorRanking('DESC', HOT_BOARDS);
  const { rows } = ranking;
  const reasons = useShortReasons(
    rows.map(({ zoltCode }) => zoltCode),
    SECTOR_REASONS,
  );
  // Doesn't depend on the rows, so a refreshed ranking leaves the function as it is and unchanged
  // table rows are not drawn again.
  const open = useCallback(
    (code: string) => {
      trackAssetsEvent('marketOverview.hotSector.view', { target_detail_info: code });
      openSecurity(code, [], '热门板块');
    },
    [openSecurity],
  );
  // The text for no data needs an empty list and the end of waiting; without the second condition
  // it would appear during the first load. Rows without a code take their id as the key. No
  // figureTrend is given, so the turnover is drawn without a trend.
  return (
    <Card>
      <SectionHeader title={t('assetsMarketHotBoardsTitle')} />
      {isWaiting(ranking) && <Placeholder kind="lines" count={HOT_BOARDS} />}
      {rows.length === 0 && !isWaiting(ranking) && (
        <p className="sector-treemap__empty">{t('assetsMarketSectionNoData')}</p>
      )}
      {rows.length > 0 && (
        <RankingTable
          heads={[
            t('assetsMarketHotBoardsColSector'),
            t('assetsMarketHotBoardsColTurnover'),
            t('assetsMarketHotBoardsColChange'),
          ]}
          rows={rows.map(({ id, zoltCode, name, turnover, changeText, trend }) => ({
            id: zoltCode || id,
            code: zoltCode,
            name,
            figure: turnoverText(turnover, '亿'),
            change: changeText,
            changeTrend: trend,
            reason: reasons[zoltCode],
          }))}
          onOpen={open}
        />
      )}
    </Card>
  );
});

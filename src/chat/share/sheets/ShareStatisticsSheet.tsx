import { useTranslation } from 'react-i18next';
import { BrandLoading } from '~/ui/BrandLoading';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { getShareStatistics } from './creativeShareApi';
import './creativeSheets.css';

const METRICS = [
  'browseCount',
  'browseUserCount',
  'forwardCount',
  'forwardReaderCount',
  'consultUserCount',
  'averageReadMinutes',
] as const;

interface ShareStatisticsSheetProps {
  visible: boolean;
  item?: { shareId: string; name: string };
  onClose: () => void;
  afterClose?: () => void;
}

/** What became of a page that the user has sent to clients. */
export function ShareStatisticsSheet({ visible, item, onClose, afterClose }: ShareStatisticsSheetProps) {
  const { t } = useTranslation();
  const { shareId = '', name = '' } = item ?? {};
  const statistics = useLoad(visible && item && `statistics ${shareId}`, () => getShareStatistics(shareId));
  const textOf = (metric: (typeof METRICS)[number]) => {
    const value = statistics.data?.[metric];
    if (typeof value !== 'number' || !Number.isFinite(value) || value < 0) return '--';
    if (metric !== 'averageReadMinutes') return value.toLocaleString();
    return `${Number(value.toFixed(1))} ${t('linkSharesMinutes')}`;
  };
  const isReady = statistics.status === 'ready';
  return (
    <BottomSheet
      title={name}
      className="creative-share-sheet"
      panelClassName="orvex-share-statistics"
      visible={visible}
      onClose={onClose}
      afterClose={afterClose}
    >
      <SheetHeading title={name} onClose={onClose} />
      <div className="creative-share-sheet__content">
        {isReady ? (
          <dl>
            {METRICS.map((metric) => (
              <div key={metric}>
                <dt>{t(`linkSharesMetric_${metric}`)}</dt>
                <dd>{textOf(metric)}</dd>
              </div>
            ))}
          </dl>
        ) : (
          <LoadState
            of={{ status: statistics.status, retry: statistics.retry }}
            placeholder={<BrandLoading />}
            failed={t('linkSharesStatsFailed')}
          />
        )}
        <Button className="creative-share-sheet__close" onClick={onClose}>
          {t('linkSharesClose')}
        </Button>
      </div>
    </BottomSheet>
  );
}

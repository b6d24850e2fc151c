import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Button } from '~/ui/controls/Button';
import { HoldingsMetrics } from '../analysis/HoldingsMetrics';
import { PositionLines } from '../positions/PositionLines';
import { signOf } from '../signOf';
import './HoldingsPreview.css';
import { HOLDINGS_PREVIEW_SAMPLE } from './previewSample';

/** Shows with a sample what a portfolio brings. */
export function HoldingsPreview({ onExit }: { onExit: () => void }) {
  const { t } = useTranslation();
  const { metrics, positions } = HOLDINGS_PREVIEW_SAMPLE;
  return (
    <div className="holdings-preview">
      <button type="button" className="holdings-preview__back" onClick={onExit}>
        {t('assetsHoldingsPreviewBack')}
      </button>
      <p className="holdings-preview__badge">{t('assetsHoldingsPreviewBadge')}</p>
      <HoldingsMetrics cards={metrics} />
      <Card>
        <SectionHeader title={t('assetsHoldingsPositions')} hint={t('assetsHoldingsPreviewTableDesc')} />
        <ul className="holdings-preview__positions">
          {positions.map(({ price, percent, ...position }) => (
            <li key={position.code}>
              <PositionLines {...position} quote={{ price, percent, trend: signOf(percent) }} />
            </li>
          ))}
        </ul>
      </Card>
      <Button kind="filled" className="holdings-preview__exit" onClick={onExit}>
        {t('assetsHoldingsPreviewExit')}
      </Button>
    </div>
  );
}

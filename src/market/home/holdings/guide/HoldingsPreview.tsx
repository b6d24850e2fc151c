import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Button } from '~/ui/controls/Button';
import { AnalysisSections } from '../analysis/AnalysisSections';
import type { AllocationTab } from '../loadPortfolioAnalysis';
import { PositionLines } from '../positions/PositionLines';
import { signOf } from '../signOf';
import './HoldingsPreview.css';
import { HOLDINGS_PREVIEW_SAMPLE } from './previewSample';

const { metrics, allocations, contributors, styleFactors, positions } = HOLDINGS_PREVIEW_SAMPLE;

const sampleOf = <Data,>(data: Data) => ({ status: 'ready' as const, data, retry: () => undefined });

/** Shows with a sample what a portfolio brings. */
export function HoldingsPreview({ onExit }: { onExit: () => void }) {
  const { t } = useTranslation();
  const [tab, setTab] = useState<AllocationTab>('industry');
  return (
    <div className="holdings-preview">
      <button type="button" className="holdings-preview__back" onClick={onExit}>
        {t('assetsHoldingsPreviewBack')}
      </button>
      <p className="holdings-preview__badge">{t('assetsHoldingsPreviewBadge')}</p>
      <AnalysisSections
        metrics={sampleOf(metrics)}
        allocationTab={tab}
        onAllocationTab={setTab}
        allocations={sampleOf(allocations[tab])}
        holdings={sampleOf(positions)}
        contributors={sampleOf(contributors)}
        styleFactors={sampleOf(styleFactors)}
      />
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

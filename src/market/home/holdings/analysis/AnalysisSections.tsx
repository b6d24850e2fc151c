import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type {
  DistributionEntry,
  PnlContributor,
  StyleFactorExposure,
  SummaryCard,
} from '~/market/data/api/holdingAnalysis';
import type { HoldingRecord } from '~/market/data/api/holdingRecords';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Tabs } from '~/ui/controls/Tabs';
import type { AllocationTab } from '../loadPortfolioAnalysis';
import { AllocationRingChart } from './AllocationRingChart';
import './AnalysisSections.css';
import { ContributorsBarChart } from './ContributorsBarChart';
import type { AnalysisPart } from './HoldingsChart';
import { HoldingsMetrics } from './HoldingsMetrics';
import { StyleFactorsBarChart } from './StyleFactorsBarChart';
import { TopPositionsTreemap } from './TopPositionsTreemap';

const ALLOCATION_TABS = [
  { id: 'industry', labelKey: 'assetsHoldingsAllocationIndustry' },
  { id: 'category', labelKey: 'assetsHoldingsAllocationCategory' },
] as const;

interface AnalysisSectionsProps {
  metrics: AnalysisPart<SummaryCard[]>;
  allocationTab: AllocationTab;
  onAllocationTab: (tab: AllocationTab) => void;
  /** By the open tab. */
  allocations: AnalysisPart<DistributionEntry[]>;
  holdings: AnalysisPart<HoldingRecord[]>;
  contributors: AnalysisPart<PnlContributor[]>;
  styleFactors: AnalysisPart<StyleFactorExposure[]>;
}

interface SectionProps {
  title: string;
  hint?: string;
  children: ReactNode;
}

const Section = ({ title, hint, children }: SectionProps) => (
  <Card>
    <SectionHeader title={title} hint={hint} />
    {children}
  </Card>
);

/** What a portfolio is worth, made of, and moved by. */
export function AnalysisSections({
  metrics,
  allocationTab,
  onAllocationTab,
  allocations,
  holdings,
  contributors,
  styleFactors,
}: AnalysisSectionsProps) {
  const { t } = useTranslation();
  const allocation = t('assetsHoldingsAllocation');
  return (
    <>
      <HoldingsMetrics metrics={metrics} />
      <Section title={allocation}>
        <Tabs
          label={allocation}
          tabs={ALLOCATION_TABS.map(({ id, labelKey }) => ({ id, label: t(labelKey) }))}
          chosen={allocationTab}
          onChoose={onAllocationTab}
          className="holdings-allocation-tabs"
        />
        <AllocationRingChart allocations={allocations} />
      </Section>
      <Section title={t('assetsHoldingsTopPositions')} hint={t('assetsHoldingsTopPositionsHint')}>
        <TopPositionsTreemap holdings={holdings} />
      </Section>
      <Section title={t('assetsHoldingsContributors')} hint={t('assetsHoldingsContributorsHint')}>
        <ContributorsBarChart contributors={contributors} />
      </Section>
      <Section title={t('assetsHoldingsStyleFactors')}>
        <StyleFactorsBarChart factors={styleFactors} />
      </Section>
    </>
  );
}

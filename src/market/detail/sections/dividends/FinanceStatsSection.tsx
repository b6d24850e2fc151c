import { useTranslation } from 'react-i18next';
import { FigureGrid } from '~/market/cards/business/parts/FigureGrid';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { useLoad } from '~/ui/load/useLoad';
import { usePageRetry } from '~/market/cards/frame/PageRetry';
import { SectionPlaceholder } from '~/market/cards/frame/SectionPlaceholder';
import type { SectionProps } from '~/market/cards/frame/SectionProps';
import { formatQuoteNumber } from '~/market/data/quotes/quoteNumberFormat';
import { companyResults } from './companyResults';

/** How a company did, in a few numbers. */
export function FinanceStatsSection({ zoltCode }: SectionProps) {
  const { t } = useTranslation();
  const results = useLoad(`results ${zoltCode}`, () => companyResults.get(zoltCode));
  usePageRetry(results.retry);
  if (results.status === 'loading' && !results.data) return <SectionPlaceholder height={200} />;
  const stats = results.data?.stats;
  if (!stats?.length) return null;
  return (
    <Card className="orvex-assets-stock-detail__section">
      <SectionHeader title={t('assetsFinanceStats')} />
      <FigureGrid
        columns={2}
        figures={stats.map(({ labelKey, value }) => ({
          label: t(labelKey),
          value: formatQuoteNumber(value, 'amount'),
        }))}
      />
    </Card>
  );
}

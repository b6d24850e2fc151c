import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams } from 'react-router';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useAgentChatMode } from '~/chat/composer/bar/useAgentChatMode';
import { commandCode } from '~/market/data/client/commandCode';
import { loadSecurityFeed } from '~/market/detail/documents/securityFeeds';
import { CardTabs } from '~/market/cards/frame/CardTabs';
import { IconButton } from '~/ui/controls/IconButton';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { useLoad } from '~/ui/load/useLoad';
import { useKeptData } from '../../panes/useKeptData';
import { BankAllocationCard } from './BankAllocationCard';
import { BankDetailCard } from './BankDetailCard';
import { BankDetailSummary } from './BankDetailSummary';
import { BankDocumentList } from './BankDocumentList';
import './BankFinancialDetailPage.css';
import { BankHoldings } from './BankHoldings';
import { BankReturnCalendar } from './BankReturnCalendar';
import { BankReturnTable } from './BankReturnTable';
import { BankFees, BankIntroduction, BankSales, BankStrategy } from './BankTerms';
import { BankTrendChart } from './BankTrendChart';
import { type BankNetPoint, loadBankNetTrend, TREND_RANGES, type TrendRange } from './loadBankNetTrend';
import { emptyBankProduct, loadBankProductDetail } from './loadBankProductDetail';
import { SignedPercent } from './SignedPercent';

const isProductPaper = ({ title }: { title: string }) => /说明书|风险揭示|投资者权益|产品文件/.test(title);
const NO_POINTS: BankNetPoint[] = [];

/** A wealth product that banks sell. */
export function BankFinancialDetailPage() {
  const { zoltCode = '' } = useParams();
  useAgentChatMode();
  return <BankProduct key={zoltCode} zoltCode={zoltCode} />;
}

function BankProduct({ zoltCode }: { zoltCode: string }) {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  const { openPage } = useOpenPage();
  const [range, setRange] = useState<TrendRange>('1y');
  const code = commandCode(zoltCode);
  const loaded = useLoad(code, () => loadBankProductDetail(code)).data;
  const trend = useKeptData(useLoad(code && `${code} ${range}`, () => loadBankNetTrend(code, range)));
  const whole = useLoad(code, () => loadBankNetTrend(code, 'all')).data;
  const papers = useLoad(code, () => loadSecurityFeed(code, 'na')).data ?? [];
  const detail = loaded ?? emptyBankProduct(zoltCode);
  return (
    <HeaderPage
      title={detail.name}
      subtitle={zoltCode}
      onBack={stepBack}
      backgroundColor="var(--orvex-surface)"
      nativeMode="title"
      className="bank-product"
      rightAction={
        <IconButton
          icon="search"
          label={t('assetsSecuritySearchTitle')}
          onClick={() => openPage('/assets/search', { independent: true })}
        />
      }
    >
      <div className="bank-product__body" data-security-type="56">
        <BankDetailSummary {...detail} />
        <BankDocumentList title="产品说明书" rows={papers.filter(isProductPaper)} limit={1} compactDates />
        <BankDetailCard title="业绩走势">
          <p className="bank-detail-card__note">
            成立以来收益率： <SignedPercent value={detail.summary.returns.since} />
          </p>
          <BankTrendChart points={trend ?? NO_POINTS} />
          <CardTabs items={TREND_RANGES} value={range} onChange={setRange} ariaLabel="业绩走势" />
        </BankDetailCard>
        <BankDetailCard title="阶段涨幅">
          <BankReturnTable {...detail} />
        </BankDetailCard>
        <BankDetailCard title="投资收益日历">
          <BankReturnCalendar points={whole ?? NO_POINTS} />
        </BankDetailCard>
        <BankIntroduction {...detail} />
        <BankStrategy {...detail} />
        <BankFees {...detail} />
        <BankAllocationCard rows={detail.allocation} />
        <BankHoldings {...detail} />
        <BankDocumentList title="产品公告" rows={papers.filter((paper) => !isProductPaper(paper))} />
        <BankSales {...detail} />
      </div>
    </HeaderPage>
  );
}

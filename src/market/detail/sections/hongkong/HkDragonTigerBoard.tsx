import { textOf } from '~/app/base/records/read';
import { amountText } from '~/app/base/text/amountText';
import { FigureGrid } from '~/market/cards/business/parts/FigureGrid';
import { ShareRing } from '~/market/cards/charts/ShareRing';
import { type CcassHoldingRow, loadCcassHoldings } from '~/market/data/api/reportGateway';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { useLoad } from '~/ui/load/useLoad';
import { usePageRetry } from '~/market/cards/frame/PageRetry';
import { SectionPlaceholder } from '~/market/cards/frame/SectionPlaceholder';
import type { SectionProps } from '~/market/cards/frame/SectionProps';
import './HkDragonTigerBoard.css';

const PALETTE = ['#3767f6', '#f47a20', '#43c6d8', '#e95b5b', '#25346b', '#ffc928'];
const TOPS = [5, 10, 20];

/** "HK$ 1,234.5". */
function valueOf(amount: unknown): number | null {
  const text = textOf(amount)
    .replace(/[,%]/g, '')
    .replace(/^(HKD|CNY|USD|HK\$|US\$|￥|¥|港元)\s*/i, '');
  const value = Number(text);
  return text && Number.isFinite(value) ? value : null;
}

const valueText = (value: number) =>
  amountText(value || null, {
    language: 'zh-CN',
    hasTrillions: true,
    isTrimmed: true,
    suffix: Math.abs(value) < 10_000 ? '元' : '',
  });

const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0);

/** Through whom a share is held: how many brokers, and how much the largest of them have. */
export function summarizeHoldings(rows: readonly CcassHoldingRow[]) {
  const holdings = rows
    .flatMap(({ Name, EstimatedMarketValue }) => {
      const [name, value] = [textOf(Name), valueOf(EstimatedMarketValue)];
      return name && value !== null ? { name, value } : [];
    })
    .sort((one, other) => other.value - one.value);
  const values = holdings.map(({ value }) => value);
  const total = sum(values);
  const shareOf = (value: number) => (total ? Math.min(1, Math.max(0, value / total)) : 0);
  const holders = holdings
    .slice(0, 5)
    .map(({ name, value }) => ({ name, share: shareOf(value) }))
    .filter(({ share }) => share > 0);
  const rest = 1 - sum(holders.map(({ share }) => share));
  return {
    summary: [
      { label: '持仓家数', value: `${holdings.length}家`, amount: valueText(total) },
      ...TOPS.map((count) => {
        const held = sum(values.slice(0, count));
        return {
          label: `Top${count}持股`,
          value: `${(shareOf(held) * 100).toFixed(2)}%`,
          amount: valueText(held),
        };
      }),
    ],
    // Less than a hundredth of a per cent is what binary fractions leave behind.
    holders: holders.length && rest > 1e-4 ? [...holders, { name: '其他', share: rest }] : holders,
  };
}

export function HkDragonTigerBoard({ zoltCode }: SectionProps) {
  const holdings = useLoad(`ccass ${zoltCode}`, () => loadCcassHoldings(zoltCode));
  usePageRetry(holdings.retry);
  if (holdings.status === 'loading' && !holdings.data) return <SectionPlaceholder height={320} />;
  const { summary, holders } = summarizeHoldings(holdings.data ?? []);
  if (!holders.length) return null;
  return (
    <Card className="orvex-assets-stock-detail__section">
      <SectionHeader title="港股龙虎榜" />
      <FigureGrid
        columns={2}
        figures={summary.map(({ label, value, amount }) => ({
          label,
          value: (
            <>
              {value}
              <small className="dragon-tiger__amount">{amount}</small>
            </>
          ),
        }))}
      />
      <ShareRing label="港股龙虎榜" shares={holders} palette={PALETTE} />
    </Card>
  );
}

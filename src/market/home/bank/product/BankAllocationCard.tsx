import { ShareRing } from '~/market/cards/charts/ShareRing';
import { CHART_PALETTE } from '~/ui/charts/chartPalette';
import { BankDetailCard } from './BankDetailCard';
import { percentText, textOrNone } from './bankFigures';
import type { Allocation } from './loadBankProductDetail';

const COLORS = CHART_PALETTE.slice(0, 8);

/** Parts of the whole; the services' per cents needn't come to a hundred. */
function allocationShares(rows: readonly Allocation[], field: 'before' | 'after') {
  const held = rows.map(({ name, [field]: ratio }) => ({ name, ratio: ratio ?? 0 }));
  const parts = held.filter(({ ratio }) => ratio > 0);
  const sum = parts.reduce((total, { ratio }) => total + ratio, 0);
  return parts.map(({ name, ratio }) => ({ name, share: ratio / sum, text: percentText(ratio) }));
}

/** In what a product's money lies, as it is written and as it is when one looks into the funds that it holds. */
export function BankAllocationCard({ rows }: { rows: readonly Allocation[] }) {
  if (!rows.length) return null;
  const date = textOrNone(rows.find((row) => row.date)?.date);
  const rings = [
    { field: 'before', title: `各类资产穿透前占总资产比(${date})` },
    { field: 'after', title: `各类资产穿透后占总资产比(${date})` },
  ] as const;
  return (
    <BankDetailCard title="资产配置">
      {rings.map(({ field, title }) => (
        <section key={field}>
          <h6>{title}</h6>
          <ShareRing label={title} shares={allocationShares(rows, field)} palette={COLORS} />
        </section>
      ))}
    </BankDetailCard>
  );
}

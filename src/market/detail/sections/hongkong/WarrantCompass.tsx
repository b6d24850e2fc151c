import { useId, useMemo } from 'react';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { useLiveList } from '~/market/data/lists/useLiveList';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { useLoad } from '~/ui/load/useLoad';
import '~/market/cards/frame/BusinessCard.css';
import { usePageRetry } from '~/market/cards/frame/PageRetry';
import type { SectionProps } from '~/market/cards/frame/SectionProps';
import {
  buildWarrantTurnoverQuery,
  loadCertificateSplit,
  parseWarrantTurnover,
  type WarrantCompassData,
} from './warrantTurnover';
import './WarrantCompass.css';

const within = (percent: number) => Math.min(100, Math.max(0, percent));

/** "20240506" and "2024-5-6" give "2024/05/06"; anything else stays. */
export function compassDate(text: string): string {
  const [, year, month, day] =
    /^(\d{4})(\d{2})(\d{2})$/.exec(text) ?? /^(\d{4})[-/](\d{1,2})[-/](\d{1,2})$/.exec(text) ?? [];
  return year ? `${year}/${month.padStart(2, '0')}/${day.padStart(2, '0')}` : text;
}

const [GREEN, YELLOW, RED] = ['#16a34a', '#eab308', '#dc2626'];
const colorOf = (percent: number) => (percent <= 33 ? GREEN : percent <= 66 ? YELLOW : RED);

function Gauge({ percent }: { percent: number }) {
  const arc = useId();
  const angle = ((160 + (230 * percent) / 100) * Math.PI) / 180;
  return (
    <svg
      className="warrant-compass__gauge"
      viewBox="0 0 260 185"
      role="img"
      aria-label={`${percent.toFixed(1)}%`}
    >
      <defs>
        <linearGradient id={arc}>
          <stop offset="0" stopColor={GREEN} />
          <stop offset="0.5" stopColor={YELLOW} />
          <stop offset="1" stopColor={RED} />
        </linearGradient>
      </defs>
      <path
        d="M48 153A90 90 0 1 1 212 153"
        fill="none"
        stroke={`url(#${arc})`}
        strokeWidth="12"
        strokeLinecap="round"
      />
      <text x="48" y="176">
        0%
      </text>
      <text x="130" y="14">
        50%
      </text>
      <text x="212" y="176">
        100%
      </text>
      {percent > 0 && (
        <circle
          className="warrant-compass__marker"
          cx={130 + 90 * Math.cos(angle)}
          cy={115 + 90 * Math.sin(angle)}
          r="8"
        />
      )}
      <text className="warrant-compass__percent" x="130" y="126" style={{ fill: colorOf(percent) }}>
        {percent.toFixed(1)}%
      </text>
    </svg>
  );
}

function BearsAndBulls({ bearPercent, bullPercent }: { bearPercent?: number; bullPercent?: number }) {
  const bears = within(bearPercent ?? 0);
  const bulls = within(bullPercent ?? 100 - bears);
  return (
    <>
      <div className="warrant-compass__track" aria-hidden>
        <i style={{ width: `${bears}%` }} />
        <i style={{ width: `${bulls}%` }} />
      </div>
      <p className="warrant-compass__split">
        <span>熊证: {bears.toFixed(1)}%</span>
        <span>牛证: {bulls.toFixed(1)}%</span>
      </p>
    </>
  );
}

/** How much of the market's money a Hong Kong share moves, and whether its certificates hope or fear. */
export function WarrantCompass({ zoltCode }: SectionProps) {
  const certificates = useLoad(`certificates ${zoltCode}`, () => loadCertificateSplit(zoltCode));
  usePageRetry(certificates.retry);
  const split = certificates.data;
  const read = useMemo(
    () =>
      (rows: QuoteRow[]): WarrantCompassData[] => {
        const turnover = parseWarrantTurnover(rows, zoltCode);
        return turnover ? [turnover] : [];
      },
    [zoltCode],
  );
  const { rows } = useLiveList(buildWarrantTurnoverQuery(zoltCode), read, 'warrant turnover failed');
  const turnover = rows.find(({ totalPercent }) => totalPercent !== undefined) ?? rows[0];
  const { bearPercent, bullPercent } = split ?? {};
  return (
    <Card className="orvex-assets-stock-detail__section">
      <SectionHeader title="权证指南针" hint={(turnover || split) && '权证占大市成交'} />
      {turnover || split ? (
        <>
          <p className="warrant-compass__date">
            更新: {compassDate(turnover?.tradeDate || split?.tradeDate || '')}
          </p>
          <Gauge percent={within(turnover?.totalPercent ?? 0)} />
          {(bearPercent !== undefined || bullPercent !== undefined) && (
            <BearsAndBulls bearPercent={bearPercent} bullPercent={bullPercent} />
          )}
        </>
      ) : (
        <p className="warrant-compass__date">暂无权证数据</p>
      )}
    </Card>
  );
}

/*
 * Draws monthly returns as a table coloured by size, with the newest year on top and the annual
 * figure in the last column. The monthly rows decide which years appear; annual rows are looked up
 * for those years. The parent holds the selection as a key made by keyOf, and until it has one the
 * latest month counts as chosen. On mount the table scrolls sideways to the present month.
 */
import { type CSSProperties, useLayoutEffect, useRef } from 'react';
import { signedPercentText } from '~/market/data/lists/listRows';
import './ReturnHeatmap.css';
import type { ReturnRow } from './returnRows';

/**
 * Without leading zeros, and the rows' month must be written the same way, because cells are
 * looked up by text: 2024-5 does not find 2024-05.
 */
const MONTHS = Array.from({ length: 12 }, (_, index) => String(index + 1));

/** The same in both themes: the darker, the further from zero. */
const GAINS = ['#f4b9b9', '#ee8789', '#eb5c5e'];
const LOSSES = ['#b1ddc2', '#77ca97', '#48b16f'];

function returnColor(rate: number | null | undefined): string {
  // A missing figure and a flat month get different greys, so that a gap does not read as zero.
  if (rate === null || rate === undefined || Number.isNaN(rate)) return '#f1f5f9';
  if (rate === 0) return '#e2e8f0';
  const size = Math.abs(rate);
  // The limits belong to the paler shade: 2 takes the first, 2.5 and 4 the second, 4.1 the third.
  return (rate > 0 ? GAINS : LOSSES)[size > 4 ? 2 : size > 2 ? 1 : 0];
}

/** How many months lie between this one and another one of this year; nothing for other years. */
function monthsAhead(year: string, month: string): number | undefined {
  const now = new Date();
  // getMonth counts from zero, hence the extra 1: in March, 5 - 2 - 1 says that May is two months
  // ahead.
  return Number(year) === now.getFullYear() ? Number(month) - now.getMonth() - 1 : undefined;
}

/**
 * Coloured by returnColor like the cells, so the legend follows when the limits change. On either
 * side of zero the three values fall into three different shades.
 */
const LEGEND = [-6, -4, -2, 0, 2, 4, 6];

interface ReturnHeatmapProps {
  monthlyRows: readonly ReturnRow[];
  yearlyRows: readonly ReturnRow[];
  selectedKey: string;
  onSelect: (key: string) => void;
  annualLabel?: string;
  monthUnit?: string;
  yearCount?: number;
}

/**
 * Months and whole years share this prefix, so their times must differ, or both would be marked as
 * selected.
 */
const keyOf = ({ time }: ReturnRow) => `year-${time}`;

interface CellProps {
  row?: ReturnRow;
  label: string;
  isSelected: boolean;
  /** Of this month; it still moves. */
  isCurrent?: boolean;
  isFuture?: boolean;
  onSelect: (key: string) => void;
}

/**
 * A cell without a row cannot be pressed. It shows dashes if its month is still to come and
 * otherwise stays blank.
 */
const Cell = ({ row, label, isSelected, isCurrent, isFuture, onSelect }: CellProps) => (
  <td>
    <button
      type="button"
      className={`return-heatmap__cell ${isFuture ? 'is-future' : ''}`}
      aria-current={isCurrent ? 'date' : undefined}
      aria-label={row && `${label} ${signedPercentText(row.returnRate)}`}
      aria-pressed={isSelected && !isCurrent}
      disabled={!row}
      style={{ '--return-color': returnColor(row?.returnRate) } as CSSProperties}
      onClick={() => row && onSelect(keyOf(row))}
    >
      {row ? signedPercentText(row.returnRate) : isFuture && '--'}
    </button>
  </td>
);

/** A row for each year, a cell for each month, and the whole year at the end. */
export function ReturnHeatmap({
  monthlyRows,
  yearlyRows,
  selectedKey,
  onSelect,
  annualLabel = '年度',
  monthUnit = '',
  yearCount = 6,
}: ReturnHeatmapProps) {
  // Four-digit years sort correctly as text. The cut comes after reversing, so the newest ones
  // stay.
  const years = [...new Set(monthlyRows.map(({ year, time }) => year || time.slice(0, 4)))]
    .sort()
    .reverse()
    .slice(0, yearCount);
  // A later row of the same month counts.
  const cells = new Map(monthlyRows.map((row) => [`${row.year}-${row.month}`, row]));
  // Months are compared as numbers, so 10 beats 9, and on a tie the later row wins, as it does in
  // the map above.
  const latest = monthlyRows
    .filter(({ year }) => year === years[0])
    .reduce<ReturnRow | undefined>(
      (best, row) => (Number(row.month) >= Number(best?.month ?? 0) ? row : best),
      undefined,
    );
  const chosen = selectedKey.startsWith('year-') ? selectedKey : latest && keyOf(latest);

  const box = useRef<HTMLDivElement>(null);
  // The present month comes first into sight, between the last ones and the whole year.
  useLayoutEffect(() => {
    // Runs once, so later scrolling by the reader stands. ReturnSection mounts the table when it
    // has monthly rows, so there are cells to measure by then.
    const months = box.current;
    const month = months?.querySelector('[aria-current]')?.closest('td');
    const year = months?.querySelector('td:last-child');
    if (!months || !month || !year) return;
    // Puts the month's right edge one annual column's width before the right end of the view. With
    // 500 + 50 + 60 - 300 the scroll is 310, and the month ends at 240 of 300.
    months.scrollLeft = month.offsetLeft + month.offsetWidth + year.clientWidth - months.clientWidth;
  }, []);

  return (
    <>
      <div ref={box} className="return-heatmap">
        <table>
          <thead>
            <tr>
              <th aria-hidden />
              {MONTHS.map((month) => (
                <th key={month} scope="col">
                  {month}
                  {monthUnit}
                </th>
              ))}
              <th scope="col">{annualLabel}</th>
            </tr>
          </thead>
          <tbody>
            {years.map((year) => {
              const annual = yearlyRows.find((row) => row.year === year);
              return (
                <tr key={year}>
                  <th scope="row">{year}</th>
                  {MONTHS.map((month) => {
                    const row = cells.get(`${year}-${month}`);
                    const ahead = monthsAhead(year, month);
                    return (
                      <Cell
                        key={month}
                        row={row}
                        label={`${year}年${month}月`}
                        isSelected={row !== undefined && keyOf(row) === chosen}
                        isCurrent={ahead === 0}
                        isFuture={ahead !== undefined && ahead > 0}
                        onSelect={onSelect}
                      />
                    );
                  })}
                  <Cell
                    row={annual}
                    label={`${year}年度`}
                    isSelected={annual !== undefined && keyOf(annual) === chosen}
                    onSelect={onSelect}
                  />
                </tr>
              );
            })}
          </tbody>
        </table>
      </div>
      <div className="return-heatmap__legend" aria-hidden>
        {LEGEND.map((value) => (
          <span key={value} style={{ '--return-color': returnColor(value) } as CSSProperties}>
            {value}%
          </span>
        ))}
      </div>
    </>
  );
}

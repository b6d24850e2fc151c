/*
 * Turns a product's net trend into a calendar of gains. The points become days once per list, and
 * periodOf cuts from them the period that the chosen view and the steps back point to. The unit
 * changes only how a change is written, not which cells appear.
 */
import dayjs from 'dayjs';
import { type CSSProperties, useMemo, useState } from 'react';
import { trendOfRate } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { CardTabs } from '~/market/cards/frame/CardTabs';
import { IconButton } from '~/ui/controls/IconButton';
import { useTextScale } from '~/ui/useTextScale';
import './BankDetailCard.css';
import './BankReturnCalendar.css';
import type { BankNetPoint } from './loadBankNetTrend';
import {
  type CalendarView,
  changeText,
  dayPeriod,
  monthPeriod,
  type ReturnDay,
  returnDays,
  WINDOW,
  yearPeriod,
  yearsOf,
} from './returnCalendar';

const VIEWS: { key: CalendarView; label: string }[] = [
  { key: 'day', label: '日收益' },
  { key: 'month', label: '月收益' },
  { key: 'year', label: '年收益' },
];
const UNITS = [
  { key: 'amount', label: '¥' },
  { key: 'rate', label: '%' },
] as const;
type Unit = (typeof UNITS)[number]['key'];

interface Shown {
  view: CalendarView;
  /** Place of the year in the list of years. */
  year: number;
  /** Place of the first of four years. */
  start: number;
}

/**
 * Picks the builder for the view. Without days there is no year to look up, so the result is an
 * empty period with a null total.
 */
function periodOf(days: readonly ReturnDay[], { view, year, start }: Shown) {
  if (!days.length) return { heading: NO_VALUE, cells: [], total: null, offset: 0 };
  // Read at each render from the local clock, so the marks for today and the future follow the
  // user's own date.
  const today = dayjs().format('YYYY-MM-DD');
  if (view === 'day') return dayPeriod(days, today);
  return view === 'month' ? monthPeriod(days, yearsOf(days)[year], today) : yearPeriod(days, start, today);
}

/**
 * Colour comes from the number and wording from the caller, so one change keeps its colour in
 * either unit.
 */
const Change = ({ change, text }: { change: number | null; text: string }) => (
  <TrendText trend={trendOfRate(change)}>{text}</TrendText>
);

/** What ten thousand yuan in a product earned day by day, month by month or year by year. */
export function BankReturnCalendar({ points }: { points: readonly BankNetPoint[] }) {
  const days = useMemo(() => returnDays(points), [points]);
  const [view, setView] = useState<CalendarView>('day');
  const [unit, setUnit] = useState<Unit>('amount');
  /** Years back from the latest ones. */
  const [back, setBack] = useState({ month: 0, year: 0 });

  // Years run from the oldest to the latest, so the last place is the latest year; an empty list
  // gives 0 rather than -1.
  const lastYear = Math.max(0, yearsOf(days).length - 1);
  // The last window ends with the latest year: with six years and a WINDOW of four it starts at
  // place 2.
  const lastStart = Math.max(0, lastYear + 1 - WINDOW);
  // Positions are worked out from the steps back, so a longer list of points still opens at its
  // latest period.
  const [year, start] = [lastYear - back.month, Math.max(0, lastStart - back.year)];
  const { heading, cells, total, offset } = periodOf(days, { view, year, start });
  // The day view shows the current month only, so both of its buttons stay disabled.
  const [hasEarlier, hasLater] = {
    day: [false, false],
    month: [year > 0, year < lastYear],
    year: [start > 0, start < lastStart],
  }[view];
  // Months and years keep separate steps. Month steps rely on the disabled buttons for their
  // limits, while year steps jump a whole WINDOW and are clamped: with six years, one step earlier
  // moves the start from 2 to 0, not -2.
  const go = (earlier: 1 | -1) =>
    setBack(({ month, year: years }) =>
      view === 'month'
        ? { month: month + earlier, year: years }
        : { month, year: Math.min(lastStart, Math.max(0, years + earlier * WINDOW)) },
    );

  // Changes stay in per cent whatever the unit: 0.0123 reads +1.23 in yuan on ten thousand, or
  // +0.01% as a rate.
  const isAmount = unit === 'amount';
  // Seven to the width: larger ones would cover one another.
  const figureSize = `calc(var(--orvex-size-caption) * ${0.92 / useTextScale()})`;
  // Days run from the oldest to the latest and hold running totals, so the last value is the whole
  // gain so far.
  const latest = days.length ? days[days.length - 1].value : null;
  return (
    <div className="bank-calendar">
      <p className="bank-detail-card__note">
        募集期买入1万元，累计收益 <Change change={latest} text={changeText(latest, isAmount, NO_VALUE)} />
      </p>
      <div className="bank-calendar__choices">
        <CardTabs items={VIEWS} value={view} onChange={setView} ariaLabel="投资收益日历" />
        <CardTabs items={UNITS} value={unit} onChange={setUnit} ariaLabel="单位" />
      </div>
      <div className="bank-calendar__period">
        <IconButton icon="back" label="更早" disabled={!hasEarlier} onClick={() => go(1)} />
        <b>{heading}</b>
        <IconButton icon="next" label="更晚" disabled={!hasLater} onClick={() => go(-1)} />
      </div>
      <div
        className={`bank-calendar__cells is-${view}`}
        style={{ '--figure-size': figureSize } as CSSProperties}
      >
        {view === 'day' && [...'日一二三四五六'].map((weekday) => <i key={weekday}>{weekday}</i>)}
        {Array.from({ length: offset }, (_, place) => (
          <span key={place} />
        ))}
        {cells.map(({ label, change, isToday, isFuture }) => (
          <span
            key={label}
            className={`bank-calendar__cell ${isToday ? 'is-today' : ''} ${isFuture ? 'is-future' : ''}`}
          >
            {label}
            {!isToday && !isFuture && <Change change={change} text={changeText(change, isAmount)} />}
          </span>
        ))}
      </div>
      {days.length > 0 && (
        <p className="bank-calendar__total">
          {heading}累计收益 <Change change={total} text={changeText(total, isAmount, NO_VALUE)} />
        </p>
      )}
    </div>
  );
}

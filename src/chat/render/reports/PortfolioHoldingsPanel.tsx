/*
 * Shows the holdings of one date at a time. The distinct dates are taken from the holdings and
 * sorted; the first few become buttons, and if there are more, a further button opens a dropdown
 * with the full list. Both ways go through select, which sets the date and closes the dropdown.
 * The rows are then filtered by the exact text of that date.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import type { HoldingEntry } from './backTestReport';
import './reports.css';
import { ReportRows } from './ReportRows';

/**
 * With this many dates or fewer the dropdown button is left out, as the quick buttons show them
 * all.
 */
const QUICK_DATES = 3;

/** The newest first, also where months and days have one digit. */
function datesOf(holdings: HoldingEntry[]): string[] {
  const valueOf = (date: string) => {
    // Compared as numbers, because as text "2025-9-30" would rank above "2025-12-31", 9 being
    // greater than 1.
    const [year, month, day] = date.split('-').map(Number);
    // Date.UTC counts months from 0, so October is passed as 9.
    return Date.UTC(year, month - 1, day);
  };
  // Holdings of one day repeat its date, and the Set keeps one of each. It compares text, so a
  // date must be written the same way in all its holdings.
  return [...new Set(holdings.map(({ date }) => date))].sort((one, other) => valueOf(other) - valueOf(one));
}

/**
 * "2025-12-31" gives "12/31", and "2025-9-30" gives "9/30" without a zero added.
 */
const withoutYear = (date: string) => date.split('-').slice(1).join('/');

const classWhen = (isActive: boolean, name: string) => (isActive ? `${name} active` : name);

/** What a strategy held, date by date. */
export function PortfolioHoldingsPanel({ holdings }: { holdings: HoldingEntry[] }) {
  const { t } = useTranslation();
  const dates = datesOf(holdings);
  const quickDates = dates.slice(0, QUICK_DATES);
  // Undefined when there are no holdings; then no date button and no row is drawn.
  const [selected, setSelected] = useState(dates[0]);
  const [isOpen, setOpen] = useState(false);
  const select = (date: string) => {
    setSelected(date);
    setOpen(false);
  };

  return (
    <div className="PortfolioHoldingsWrap">
      <h3 className="orvex-ph-title">{t('PortfolioHoldings')}</h3>
      <div className="orvex-ph-date-bar">
        {quickDates.map((date) => (
          <button
            key={date}
            type="button"
            className={classWhen(date === selected, 'orvex-ph-quick-btn')}
            onClick={() => select(date)}
          >
            {withoutYear(date)}
          </button>
        ))}
        {dates.length > QUICK_DATES && (
          <button
            type="button"
            aria-label={t('SelectHistoricalDate')}
            aria-expanded={isOpen}
            className={classWhen(isOpen || !quickDates.includes(selected), 'orvex-ph-calendar-btn')}
            onClick={() => setOpen(!isOpen)}
          >
            <Icon name="down" />
          </button>
        )}
      </div>
      {isOpen && (
        <div className="orvex-ph-date-dropdown">
          <p>{t('SelectHistoricalDate')}</p>
          {dates.map((date) => (
            <button key={date} type="button" className="orvex-ph-dropdown-item" onClick={() => select(date)}>
              <span className={date === selected ? 'active' : undefined}>{date}</span>
              {date === selected && <Icon name="check" size={18} className="orvex-ph-check-icon" />}
            </button>
          ))}
        </div>
      )}
      <div className="orvex-ph-list-header">
        <span>#</span>
        <span>{t('132942')}</span>
        <span>{t('SecuAbbr')}</span>
        <span>{t('51883')}</span>
      </div>
      <ReportRows
        key={selected}
        rows={holdings.filter(({ date }) => date === selected)}
        rowHeight={57}
        className="orvex-ph-list-content"
        scrollerClassName="orvex-ph-virtual-container"
      >
        {({ code, name, value }, position) => (
          <div key={position} className="orvex-ph-list-row">
            <span>{position}</span>
            <span>
              <span className="orvex-ph-code-badge">{code}</span>
            </span>
            <span className="orvex-report-name">{name}</span>
            <span>{(value * 100).toFixed(2)}%</span>
          </div>
        )}
      </ReportRows>
    </div>
  );
}

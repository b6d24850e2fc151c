import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { MonthGrid } from '~/ui/calendar/MonthGrid';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { getGrowthActivity } from '../growthPlanApi';
import type { GrowthActivityItem } from '../growthRecords';
import { GrowthSheet } from '../GrowthSheet';
import { CalendarDayCell } from './CalendarDayCell';
import { computeYearActivityStats, heatLevelOf } from './calendarDays';
import './YearActivitySheet.css';

interface YearActivitySheetProps {
  /** YYYY-MM-DD */
  today: string;
  visible: boolean;
  onClose: () => void;
}

function Year({ items, today }: { items: GrowthActivityItem[]; today: string }) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const year = today.slice(0, 4);
  const days = new Map(items.map((item) => [item.date, item.activeCount]));
  const stats = computeYearActivityStats([...days.keys()], today);
  const figures = [
    [stats.activeDays, t('growthPlanYearStatDays')],
    [`${stats.rate}%`, t('growthPlanYearStatRate')],
    [stats.longestStreak, t('growthPlanYearStatStreak')],
  ] as const;
  return (
    <>
      <ul className="growth-year__figures">
        {figures.map(([figure, words]) => (
          <li key={words}>
            <strong>{figure}</strong>
            {words}
          </li>
        ))}
      </ul>
      <div className="growth-year__months">
        {Array.from({ length: 12 }, (_, index) => (
          <section key={index}>
            <h3>{new Date(2000, index).toLocaleDateString(language, { month: 'short' })}</h3>
            <div aria-hidden>
              <MonthGrid month={`${year}-${String(index + 1).padStart(2, '0')}`}>
                {(date, isOutside) => {
                  const answers = days.get(date);
                  if (isOutside) return null;
                  return (
                    <CalendarDayCell
                      isCompact
                      isMadeUp={answers === 0}
                      heat={answers === undefined ? undefined : heatLevelOf(answers ?? 0)}
                    />
                  );
                }}
              </MonthGrid>
            </div>
          </section>
        ))}
      </div>
    </>
  );
}

/** Every day of this year at one glance. */
export function YearActivitySheet({ today, visible, onClose }: YearActivitySheetProps) {
  const { t } = useTranslation();
  const { status, data, retry } = useLoad(visible && `growth ${today}`, () =>
    getGrowthActivity({ year: today.slice(0, 4) }),
  );
  return (
    <GrowthSheet
      title={t('growthPlanYearActivity')}
      description={t('growthPlanYearHint')}
      visible={visible}
      onClose={onClose}
    >
      {status === 'ready' ? (
        <Year items={data.items} today={today} />
      ) : (
        <LoadState of={{ status, retry }} failed={t('growthPlanYearLoadFailed')} />
      )}
    </GrowthSheet>
  );
}

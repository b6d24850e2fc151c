/*
 * Draws the current month as a grid of active days, below the track of streak rewards. Days come
 * from the plan's activity and are looked up by date; a past day without an entry can be restored
 * with a card. Restoring asks first, then goes through the plan's mutation, whose result the plan
 * itself handles. Other parts of the page bring the card into view by its id.
 */
import { useLayoutEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { glide } from '~/app/base/glide';
import { dateLib } from '~/app/base/text/dateLib';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { MonthGrid } from '~/ui/calendar/MonthGrid';
import { WeekdayRow } from '~/ui/calendar/WeekdayRow';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { confirm } from '~/ui/confirm';
import { LoadState } from '~/ui/load/LoadState';
import { useHasLargeText } from '~/ui/useTextScale';
import { growthDateText } from '../growthDateText';
import { applyMakeupCard } from '../growthPlanApi';
import { StreakTrack } from '../streak/StreakTrack';
import type { GrowthPlan } from '../useGrowthPlan';
import { boldPlaceholders } from './boldPlaceholders';
import { CalendarDayCell } from './CalendarDayCell';
import { describeCalendarDay, heatLevelOf } from './calendarDays';
import './GrowthCalendar.css';

const ID = 'growth-calendar';
const WEEKDAYS = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'];

/**
 * Does nothing while the calendar isn't on the page.
 */
export const showGrowthCalendar = (): void =>
  document.getElementById(ID)?.scrollIntoView({ behavior: glide() });

interface GrowthCalendarProps {
  plan: GrowthPlan;
  makeupCards: number;
  onRedeemTier: (tier: number) => Promise<boolean>;
  onOpenRewards: () => void;
  onOpenYear: () => void;
}

/** The active days of this month, and what they bring. */
export function GrowthCalendar({
  plan,
  makeupCards,
  onRedeemTier,
  onOpenRewards,
  onOpenYear,
}: GrowthCalendarProps) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  // A large word would cover the days beside it. Its ring tells which day is today, too.
  const hasLargeText = useHasLargeText();
  const { today, month, activity, streak, actionsBlocked } = plan;
  // Blocks restoring days, and is handed to the streak track as well.
  const pending = !plan.canChangeMonth;
  const name = dateLib(today).toDate().toLocaleDateString(language, { month: 'short' });
  // Empty until there is data, so the lookup needs no check of its own. Were a date listed twice,
  // the later item would win.
  const items = new Map(activity.data?.items.map((item) => [item.date, item]));
  // The month may be asked for again while a question stands open.
  const isBlocked = useRef(actionsBlocked);
  // Written after each render, before the browser paints, so the handler below reads the newest
  // value and not the one from the render in which the day was tapped.
  useLayoutEffect(() => {
    isBlocked.current = actionsBlocked;
  });

  const confirmMakeup = async (date: string) => {
    const isMeant = await confirm({
      content: t('growthPlanMakeupConfirm', { date: growthDateText(date, 'long'), cards: makeupCards }),
      cancelText: t('growthPlanMakeupConfirmCancel'),
      confirmText: t('growthPlanMakeupConfirmAction'),
    });
    // Checked again after the answer, because the plan may have become blocked while the question
    // was open.
    if (!isMeant || isBlocked.current) return;
    await plan.runGrowthMutation(`makeup:${date}`, () => applyMakeupCard(date), {
      onResult: plan.handleGrowthActionResult,
    });
  };

  const dayCell = (date: string, isOutside: boolean) => {
    // Takes the day from behind year and month, so dates must be written year-month-day with
    // leading zeros: an ending of '-07' gives 7.
    const number = Number(date.slice(8));
    // Days of other months show their number only; nothing is looked up for them and they can't be
    // restored.
    if (isOutside) return <CalendarDayCell isMuted>{number}</CalendarDayCell>;
    const item = items.get(date);
    const answers = item?.activeCount ?? 0;
    const tip = `${growthDateText(date, 'long')} · ${describeCalendarDay({ date, today, item }, t)}`;
    // Dates are compared as texts, which follows the calendar only thanks to the leading zeros:
    // '09' sorts before '10', but '9' would not. Today is never offered, even without an entry,
    // since its activity can still come.
    if (makeupCards > 0 && date < today && !item) {
      return (
        <CalendarDayCell tip={tip} isDisabled={pending} onRestore={() => void confirmMakeup(date)}>
          {number}
        </CalendarDayCell>
      );
    }
    // An entry with 0 answers is a day restored by a card, and CalendarDayCell lets that mark win
    // over the heat. With 1 or more answers the heat level is shown, and a day without an entry
    // gets neither.
    return (
      <CalendarDayCell
        tip={tip}
        heat={item && heatLevelOf(answers)}
        isMadeUp={!!item && !answers}
        isToday={date === today}
      >
        {date === today && !hasLargeText ? t('growthPlanToday') : number}
      </CalendarDayCell>
    );
  };

  // Data may be there while the status is not ready, as when the month is loaded again. Then the
  // load state shows and the grid stays mounted under another class.
  const isReady = activity.status === 'ready';
  return (
    <Card id={ID} className="growth-calendar">
      <SectionHeader
        title={t('growthPlanCalendarTitle', { month: name })}
        hint={t('growthPlanCalendarHint')}
        more={{ label: t('growthPlanYearActivity'), onClick: onOpenYear }}
      />
      <div className="growth-calendar__body">
        {!isReady && (
          <div className="growth-calendar__state">
            <LoadState
              of={{ status: activity.status, retry: () => void plan.loadMonthActivity() }}
              failed={t('growthPlanActivityLoadFailed')}
            />
          </div>
        )}
        {/* Out of sight it keeps its place, and what stands open in it. */}
        {activity.data && (
          <div className={isReady ? '' : 'growth-calendar__unknown'}>
            <StreakTrack
              streakDays={streak.streakDays}
              rewards={streak.streakRewards}
              pending={pending}
              onRedeemTier={onRedeemTier}
              onOpenRewards={onOpenRewards}
            />
            <div
              className="growth-calendar__grid"
              role="group"
              aria-label={t('growthPlanCalendarGrid', { month: name })}
            >
              <WeekdayRow names={WEEKDAYS.map((day) => t(`growthPlanWeekday${day}`))} />
              <MonthGrid month={month}>{dayCell}</MonthGrid>
            </div>
            <p className="growth-calendar__legend">
              <span className="is-checked" />
              {t('growthPlanLegendChecked')}
              <span className="is-blank" />
              {t('growthPlanLegendMissed')}
            </p>
            <p className="growth-calendar__meta">
              {boldPlaceholders((values) => t('growthPlanCalendarMeta', values), {
                redeemed: streak.streakRewards.filter(({ status }) => status === 'CLAIMED').length,
                cards: makeupCards,
              })}
            </p>
          </div>
        )}
      </div>
    </Card>
  );
}

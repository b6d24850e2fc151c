import { useTranslation } from 'react-i18next';
import { listOf, recordOf, textOf } from '~/app/base/records/read';
import { workStatusText } from '../../data/records/workStatus';
import './cards.css';

/** The to-dos into which a request was taken apart, and how far they are. */
export function TaskPlanCard({ card }: { card: Record<string, unknown> }) {
  const { t } = useTranslation();
  const rows = listOf(card.taskList).map(recordOf);
  const summary = textOf(card.summary);
  return (
    <section className="orvex-work-message-task-card" aria-label={t('work.taskPlan')}>
      <strong>{textOf(card.title) || t('work.taskPlan')}</strong>
      {summary && <p>{summary}</p>}
      {rows.map((row, index) => {
        const status = textOf(row.status);
        const note = textOf(row.note);
        return (
          <div key={textOf(row.taskId) || index} className="orvex-work-message-task-card__row">
            <span>
              {textOf(row.title) || t('work.unnamedTask')}
              {note && <small>{note}</small>}
            </span>
            <small className={`is-${status}`}>{workStatusText(status)}</small>
          </div>
        );
      })}
      {!rows.length && <p>{t('work.noTaskDetails')}</p>}
    </section>
  );
}

import { useContext } from 'react';
import { useTranslation } from 'react-i18next';
import { isRecord, listOf, textOf } from '~/app/base/records/read';
import { workStatusText } from '../../data/records/workStatus';
import './cards.css';
import { TodoStatuses } from './TodoStatuses';

/** The to-dos into which a request was taken apart, and how far they are. */
export function TaskPlanCard({ card }: { card: Record<string, unknown> }) {
  const { t } = useTranslation();
  const statuses = useContext(TodoStatuses);
  const rows = listOf(card.taskList).filter(isRecord);
  const summary = textOf(card.summary);
  return (
    <section className="orvex-work-message-task-card" aria-label={t('work.taskPlan')}>
      <strong>{textOf(card.title) || t('work.taskPlan')}</strong>
      {summary && <p>{summary}</p>}
      {rows.map((row, index) => {
        const id = textOf(row.taskId);
        const status = statuses.get(id) || textOf(row.status);
        const note = textOf(row.note);
        return (
          <div key={id || index} className="orvex-work-message-task-card__row">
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

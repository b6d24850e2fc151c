import { timeOf } from '../data/records/timeOf';
import type { ProjectLedger, WorkProject } from '../data/records/WorkRecords';

/** A project in which everything is done. */
export interface ProjectCompletionSummary {
  id: string;
  totalCount: number;
  doneCount: number;
  /** Milliseconds since the epoch; 0 without a time. */
  lastActiveAt: number;
}

const isCount = (value: number | undefined): value is number =>
  Number.isSafeInteger(value) && Number(value) >= 0;

export const isComplete = ({ totalCount, doneCount, lastActiveAt }: Omit<ProjectCompletionSummary, 'id'>) =>
  isCount(totalCount) &&
  totalCount > 0 &&
  doneCount === totalCount &&
  lastActiveAt >= 0 &&
  Number.isFinite(lastActiveAt);

function countsOf(project: WorkProject, ledger: ProjectLedger | undefined) {
  if (!ledger) {
    return {
      total: project.task_total_count,
      done: project.task_completed_count,
      open: [project.task_failed_count, project.task_review_count],
    };
  }
  const {
    completed = 0,
    accepted = 0,
    failed,
    pending_review = 0,
    awaiting_input = 0,
  } = ledger.status_counts ?? {};
  return {
    total: ledger.task_total,
    done: completed + accepted,
    open: [failed, pending_review + awaiting_input],
  };
}

/** Nothing unless the whole project is done. A ledger knows better than the project's own record. */
export function projectCompletionSummary(
  project: WorkProject,
  ledger?: ProjectLedger,
): ProjectCompletionSummary | undefined {
  const { id } = project;
  if (!id || (ledger && (ledger.project_id !== id || ledger.group_chat_id))) return undefined;
  const { total, done, open } = countsOf(project, ledger);
  if (!isCount(total) || !isCount(done) || open.some(Boolean)) return undefined;
  const times = (ledger?.group_chats ?? []).flatMap(({ updated_at, tasks = [] }) => [
    timeOf(updated_at),
    ...tasks.map((task) => timeOf(task.updated_at)),
  ]);
  const lastActiveAt = Math.max(timeOf(project.last_activity_at) || timeOf(project.updated_at), ...times);
  const summary = { id, totalCount: total, doneCount: done, lastActiveAt };
  return isComplete(summary) ? summary : undefined;
}

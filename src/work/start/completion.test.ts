// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { completionViewedStore } from './completionViewedStore';
import { projectCompletionSummary } from './projectCompletionSummary';

const project = {
  id: 'p',
  task_total_count: 3,
  task_completed_count: 3,
  last_activity_at: '2026-01-02T00:00:00Z',
};
const counts = { completed: 1, accepted: 2 };

it.each([
  ['everything done', project, undefined, true],
  ['one failed', { ...project, task_failed_count: 1 }, undefined, false],
  ['nothing to do', { ...project, task_total_count: 0, task_completed_count: 0 }, undefined, false],
  ['a ledger that says so', { id: 'p' }, { project_id: 'p', task_total: 3, status_counts: counts }, true],
  [
    'one awaiting an answer',
    project,
    { project_id: 'p', task_total: 3, status_counts: { ...counts, awaiting_input: 1 } },
    false,
  ],
  ['another project’s ledger', project, { project_id: 'q', task_total: 3, status_counts: counts }, false],
])('tells %s', (_name, one, ledger, isDone) => {
  expect(!!projectCompletionSummary(one, ledger)).toBe(isDone);
});

it('remembers per user what was seen, until something happens again', () => {
  const summary = projectCompletionSummary(project)!;
  completionViewedStore.record('me', summary);
  expect(completionViewedStore.isCovered(summary, 'me')).toBe(true);
  expect(completionViewedStore.isCovered(summary, 'you')).toBe(false);
  expect(completionViewedStore.isCovered({ ...summary, lastActiveAt: Date.now() }, 'me')).toBe(false);
});

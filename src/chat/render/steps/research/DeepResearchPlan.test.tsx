// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { testAnswer } from '../testAnswer';

const { draw, find, texts } = testAnswer();
/**
 * Statuses in upper and mixed case, another word for completed, and none at all; only the first
 * task has a title.
 */
const tasks = [{ title: 'a', status: 'COMPLETED' }, { status: 'Running' }, { status: 'done' }, {}];

// When the question is completed, the 'Running' task turns to Done in both places: the counts go
// from 1, 1, 2 to 2, 0, 2.
it.each([
  ['working', ['1 Done', '1 In Progress', '2 Pending'], ['Done', 'In Progress', 'Done', 'Pending']],
  ['completed', ['2 Done', '0 In Progress', '2 Pending'], ['Done', 'Done', 'Done', 'Pending']],
])('counts and lists research tasks while the question is %s', async (taskState, counts, badges) => {
  await draw(
    [
      ['DeepResearchPlan', { objective: 'Why', tasks }],
      ['TaskList', { tasks }],
    ],
    { taskState },
  );
  // Three counts, not six: the panel, which repeats them, hasn't been opened. The trim drops the
  // space after the icon.
  expect(texts('.stat-item').map((count) => count?.trim())).toEqual(counts);
  expect(texts('.research-task__status')).toEqual(badges);
  // A task without a title is named by its position, with no space before the number.
  expect(texts('.research-task-item__text')).toEqual([
    'a',
    'Research Task2',
    'Research Task3',
    'Research Task4',
  ]);
});

// The text of the whole element is compared, so a button or a count would fail this.
it('shows only the aim of a plan without tasks', async () => {
  await draw([['DeepResearchPlan', { objective: 'Why' }]]);
  expect(find('.DeepResearchPlan')?.textContent).toBe('Why');
});

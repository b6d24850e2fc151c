// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { type TestComponent, testAnswer } from '../steps/testAnswer';

const { draw, until } = testAnswer();

it('asks about an answer whose text came only with its end, and not about an earlier one', async () => {
  document.body.innerHTML = '<div class="skill-survey-external-slot" data-task-id="t"></div>';
  const survey = () => document.body.querySelector('.skill-survey');
  const text: TestComponent = ['Markdown', { text: ['Done.'], type: 'final' }];
  const _questionInfo = { taskId: 't', itemContextId: 'c', isLastQuestion: true, selectedSkillIds: ['s'] };
  await draw([text], { taskState: 'completed', _questionInfo });
  expect(survey()).toBeNull();
  await draw([], { taskState: 'working', _questionInfo });
  await draw([text], { taskState: 'completed', _questionInfo });
  await until(() => expect(survey()).not.toBeNull());
});

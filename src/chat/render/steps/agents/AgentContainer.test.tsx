// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { type TestComponent, testAnswer } from '../testAnswer';
import { formatDuration } from './formatDuration';

const { draw, find, press, texts, until } = testAnswer();

// The tests share one document, and one of them swaps the clock, so both are put back.
afterEach(() => {
  vi.useRealTimers();
  document.body.textContent = '';
});

// Times are rounded to whole seconds before they are split: 59,600 ms becomes 60 seconds and so
// "1m", with the zero seconds left out. Missing and negative times give an empty text.
it.each([
  [undefined, ''],
  [-5, ''],
  [300, '0s'],
  [59_600, '1m'],
  [61_000, '1m1s'],
  [125_000, '2m5s'],
])('writes %s ms as "%s"', (time, text) => {
  expect(formatDuration(time)).toBe(text);
});

/**
 * Seconds above 59 carry over, so at(65) is one minute and five seconds after at(0).
 */
const at = (seconds: number) => new Date(Date.UTC(2026, 7, 13, 14, 30, seconds)).toISOString();
/**
 * The note in the middle has no times. The total runs from at(0) to at(65), hence "1m5s" in the
 * header.
 */
const steps = [
  { type: 'tool-call', name: 'fin_ner', status: 'completed', startTime: at(0), endTime: at(5) },
  { type: 'note', result: { description: 'A thought' } },
  {
    type: 'tool-call',
    name: 'agent_summary_tool',
    status: 'completed',
    result: 'All is well',
    startTime: at(5),
    endTime: at(65),
  },
];

it('lists the steps of an agent with their times, and opens their results', async () => {
  // The box in which the result panel is expected to appear.
  document.body.innerHTML = '<div id="artifacts-parts"></div>';
  const agent: TestComponent = ['AgentContainer', { name: 'specialist_agent', task: 'Look', steps }];
  await draw([agent]);
  expect(texts('.agent-container__header > span')).toEqual(['Specialist Agent', 'Total 3 steps', '1m5s']);
  expect(texts('.agent-step')).toEqual([]);
  await press('.agent-container__toggle');
  expect(texts('.agent-step')).toEqual(['Financial NER5s', 'A thought', 'Agent Summary1m']);
  await press('.agent-step__content.clickable');
  await until(() => expect(document.body.textContent).toBe('All is well'));

  // The final text folds the steps away, but not what one is reading.
  await draw([agent, ['Markdown', { text: 'So.', type: 'final' }]]);
  // The panel must survive although its row is no longer drawn.
  await until(() => expect(document.body.textContent).toBe('All is well'));
});

it('counts the seconds of a running step until the question ends', async () => {
  // Fakes only the date and intervals; setTimeout stays real. The clock stands ten seconds after
  // the step's start.
  vi.useFakeTimers({ now: Date.parse(at(10)), toFake: ['Date', 'setInterval', 'clearInterval'] });
  const running = { type: 'tool-call', name: 'fin_ner', status: 'running', startTime: at(0) };
  const agent: TestComponent = ['AgentContainer', { steps: [running], collapsed: false }];
  await draw([agent]);
  // One is the total in the header, the other belongs to the step.
  expect(texts('.step-duration')).toEqual(['10s', '10s']);
  await act(async () => void vi.advanceTimersByTime(2000));
  expect(texts('.step-duration')).toEqual(['12s', '12s']);
  // The step itself still says "running"; the state of the task overrules it, which removes both
  // durations and must stop the interval.
  await draw([agent], { taskState: 'failed' });
  expect(texts('.step-duration')).toEqual([]);
  expect(find('.agent-step__status')?.classList).toContain('status-failed');
  expect(vi.getTimerCount()).toBe(0);
});

it('shows all steps while answers are being chosen to share', async () => {
  appStore.dispatch(a2aActions.setShowShareFlag(true));
  await draw([['AgentContainer', { steps }]]);
  // The list starts collapsed by default, but sharing opens it, and a press on the header must not
  // fold it.
  await press('.agent-container__header');
  expect(texts('.agent-step')).toHaveLength(3);
});

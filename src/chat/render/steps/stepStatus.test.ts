/*
 * Checks how a reported status, an end time and the state of the whole question combine into the
 * status shown, for tool calls and for agents' steps.
 */
import { expect, it } from 'vitest';
import { agentStepStatus, toolCallStatus } from './stepStatus';

// The call's own final word comes first, then its end time, and the question's state only when
// both leave it open. So 'FAILED' with an end time stays failed, while 'running' with one is
// completed.
it.each([
  ['an end beats an old status', { status: 'running', endTime: '2026-08-13T14:30:59Z' }, 'completed'],
  ['a failure beats an end', { status: 'FAILED', endTime: '2026-08-13T14:30:59Z' }, 'failed'],
  ['no status yet', { itemTaskState: 'working' }, 'running'],
  ['another word for done', { status: 'Succeeded' }, 'completed'],
  ['left open by a stopped question', { status: 'running', itemTaskState: 'canceled' }, 'failed'],
  ['left open by a question that broke off', { status: 'running', itemTaskState: 'aborted' }, 'failed'],
  ['left open by a finished question', { itemTaskState: 'completed' }, 'completed'],
  ['left open while the agent waits for the user', { itemTaskState: 'input-required' }, 'completed'],
])('shows a call: %s', (_name, call, status) => {
  expect(toolCallStatus(call)).toBe(status);
});

// Here 'success' isn't taken as an end: it is passed on while the question runs and replaced once
// the question is over.
it.each([
  ['a word of its own, while the question runs', { status: 'success', itemTaskState: 'working' }, 'success'],
  ['the same after the end', { status: 'success', itemTaskState: 'completed' }, 'completed'],
  ['left open by a failed question', { status: 'running', itemTaskState: 'error' }, 'failed'],
  ['finished before the question failed', { status: 'completed', itemTaskState: 'failed' }, 'completed'],
])('shows an agent’s step: %s', (_name, step, status) => {
  expect(agentStepStatus(step)).toBe(status);
});

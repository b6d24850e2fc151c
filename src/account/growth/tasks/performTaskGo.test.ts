// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import type { GrowthTask } from '../growthRecords';
import { performTaskGo } from './performTaskGo';

afterEach(() => vi.unstubAllGlobals());

const task = {
  taskCode: 'chat3',
  participationMode: 'MANUAL',
  accepted: false,
  action: '/skillSquare',
} as GrowthTask;

it.each([
  ['the service has accepted it', 200, ['accepted', '/skillSquare']],
  ['the service has no such call', 404, ['/skillSquare']],
  ['the service is down', 500, ['failed']],
])('leads to a task when %s', async (_name, status, expected) => {
  vi.stubGlobal('fetch', async () => Response.json({ success: true }, { status }));
  const steps: string[] = [];
  await performTaskGo(task, {
    navigate: (path) => steps.push(path),
    dispatch: vi.fn(),
    isCurrent: () => true,
    onAccepted: () => steps.push('accepted'),
  }).catch(() => steps.push('failed'));
  expect(steps).toEqual(expected);
});

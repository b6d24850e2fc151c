// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { createTaskOnce } from './createTaskOnce';

const service = vi.hoisted(() => ({ tasks: [] as object[], losesAnswer: true }));
vi.mock('./scheduledTaskApi', () => ({
  listScheduledTasks: async () => service.tasks,
  createScheduledTask: async (body: object) => {
    service.tasks.push({ ...body, id: service.tasks.length + 1 });
    if (service.losesAnswer) throw new TypeError('Failed to fetch');
  },
}));

it('makes a task once when only the answer was lost, and another one when it was changed', async () => {
  window.zlobject = { shellreq: () => '{"loginname":"ann"}' };
  const task = { title: 't', prompt: 'p', type: 2, status: 1, executeConfig: '{"second":21600}' };
  await expect(createTaskOnce(task)).rejects.toThrow();
  await createTaskOnce(task);
  expect(service.tasks).toHaveLength(1);
  service.losesAnswer = false;
  await createTaskOnce({ ...task, executeConfig: '{"second":3600}' });
  await createTaskOnce(task);
  expect(service.tasks).toHaveLength(3);
});

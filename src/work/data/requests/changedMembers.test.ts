// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { changedMembers } from './changedMembers';
import { workApi } from './workApi';

afterEach(() => vi.restoreAllMocks());

it('keeps who has come or gone elsewhere since', async () => {
  vi.spyOn(workApi, 'agents').mockResolvedValue([
    { code: 'leader', orchestrator: true },
    { code: 'here' },
    { code: 'from elsewhere' },
  ]);
  const changed = await changedMembers('p', { added: ['new'], removed: ['here', 'gone'] });
  expect(changed).toEqual(['leader', 'from elsewhere', 'new']);
});

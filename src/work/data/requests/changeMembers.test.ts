// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { changeMembers } from './changeMembers';
import { workApi } from './workApi';

afterEach(() => vi.restoreAllMocks());

it('keeps who has come or gone elsewhere since', async () => {
  vi.spyOn(workApi, 'agents').mockResolvedValue([
    { code: 'leader', orchestrator: true },
    { code: 'here' },
    { code: 'from elsewhere' },
  ]);
  const write = vi.spyOn(workApi, 'updateProjectSettings').mockResolvedValue(null);
  await changeMembers('p', { added: ['new'], removed: ['here', 'gone'] });
  expect(write).toHaveBeenCalledWith('p', { agents: ['leader', 'from elsewhere', 'new'] });
});

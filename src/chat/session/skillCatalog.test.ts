// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { getAccountScope } from '~/app/net/accountScope';
import { announceSkillChange } from '~/chat/skills/skillCatalogEvents';
import { loadSkillCatalog } from './skillCatalog';

const changeSkills = () => announceSkillChange({ skillId: '1', enabled: true, scope: getAccountScope() });

let requests = 0;
function serviceAnswers(status = 200) {
  requests = 0;
  vi.stubGlobal('fetch', async () => {
    requests += 1;
    const group = { data: [] };
    const data = { created: group, unlocked: group, unlockedCommunity: group, unlockedInternal: group };
    return new Response(JSON.stringify({ code: 0, success: true, data }), { status });
  });
}
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('asks once for each state of the skills, and again after a failure', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  serviceAnswers(500);
  await expect(loadSkillCatalog()).rejects.toBeDefined();
  serviceAnswers();
  const [first, second] = await Promise.all([loadSkillCatalog(), loadSkillCatalog()]);
  expect([first === second, await loadSkillCatalog(), requests]).toEqual([true, first, 1]);

  changeSkills();
  const outdated = loadSkillCatalog();
  changeSkills();
  await expect(outdated).rejects.toMatchObject({ name: 'AbortError' });
  await loadSkillCatalog();
  expect(requests).toBe(2);
});

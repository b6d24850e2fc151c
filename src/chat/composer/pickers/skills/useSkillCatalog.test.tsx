// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { announceSkillChange } from '~/chat/skills/skillCatalogEvents';
import { drawn } from '~/ui/drawn';
import { getAccountScope } from '~/app/net/accountScope';
import { useSkillCatalog } from './useSkillCatalog';

/**
 * Read anew at each request, so changing it in the middle of a test changes the next answer.
 */
const host = { user: 'ann', skills: ['1', '2'] };

beforeEach(() => {
  host.user = 'ann';
  // Only the question for the user gets JSON with the login name; any other command gets a plain
  // string.
  window.zlobject = {
    shellreq: (command) =>
      command.includes('getuserinfo') ? JSON.stringify({ loginname: host.user }) : 's1',
  };
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => {
      // A new Response for each call, since a body can be read only once.
      const created = { data: host.skills.map((skillId) => ({ skillId })) };
      return new Response(JSON.stringify({ code: 0, data: { created } }));
    }),
  );
});

it('is read once for all pickers, and again when the skills or the user have changed', async () => {
  const onRetire = vi.fn();
  const shown: string[][] = [];
  // Only the first picker passes onRetire; both write down the ids they last drew.
  function Picker({ position }: { position: number }) {
    const { data } = useSkillCatalog({ active: true, onRetire: position ? undefined : onRetire });
    shown[position] = data.createdSkills.map(({ skillId }) => skillId);
    return null;
  }
  await drawn([0, 1].map((position) => <Picker key={position} position={position} />));
  expect(shown).toEqual([host.skills, host.skills]);
  expect(fetch).toHaveBeenCalledOnce();

  host.skills = ['2'];
  // The scope is that of the current account, so the change counts as one's own.
  const change = { skillId: '1', scope: getAccountScope(), enabled: false };
  await act(async () => announceSkillChange(change));
  expect(onRetire).toHaveBeenLastCalledWith({ accountChanged: false, change });
  expect(shown).toEqual([['2'], ['2']]);
  // One more request in all, not one for each picker.
  expect(fetch).toHaveBeenCalledTimes(2);

  // The new user is noticed only once the window gets the focus, which the event below imitates.
  host.user = 'bob';
  host.skills = ['3'];
  await act(async () => void window.dispatchEvent(new Event('focus')));
  expect(onRetire).toHaveBeenLastCalledWith({ accountChanged: true });
  expect(shown).toEqual([['3'], ['3']]);
});

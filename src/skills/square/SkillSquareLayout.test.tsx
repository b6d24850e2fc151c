// @vitest-environment jsdom
import { act, useLayoutEffect } from 'react';
import { MemoryRouter, type NavigateFunction, Route, Routes, useNavigate } from 'react-router';
import { beforeEach, expect, it, vi } from 'vitest';
import type { Skill } from '~/chat/skills/skillRecords';
import { deleteSkill, toggleSkill } from '~/chat/skills/skillsApi';
import { drawn } from '~/ui/drawn';
import { type SkillSquare, useSkillSquare } from './SkillSquareContext';
import { SkillSquareLayout } from './SkillSquareLayout';

const skillsNumbered = (count: number): Skill[] =>
  Array.from({ length: count }, (_, place) => ({ skillId: `${place + 1}`, sourceType: 'user' }));

let own: Skill[];
let enabled: Skill[];
/** What is asked while this stands waits. */
let hold: Promise<void> | undefined;

const answers: Record<string, (body: { current: number; pageSize: number; skillId: string }) => unknown> = {
  'my-skills': ({ current, pageSize }) => ({
    data: own.slice((current - 1) * pageSize, current * pageSize),
    current,
    pages: Math.ceil(own.length / pageSize),
  }),
  'community-skills': () => [{ skillId: 'c1' }],
  'my-enabled-skills': () => ({ created: { data: enabled } }),
  toggle: () => ({}),
  delete: ({ skillId }) => {
    own = own.filter((skill) => skill.skillId !== skillId);
    return {};
  },
};

let square: SkillSquare;
let navigate: NavigateFunction;
function Probe() {
  const now = useSkillSquare();
  const go = useNavigate();
  useLayoutEffect(() => {
    square = now;
    navigate = go;
  });
  return null;
}

const open = (address: string | { pathname: string; state: object }) =>
  drawn(
    <MemoryRouter initialEntries={[address]}>
      <Routes>
        <Route path="/skillSquare" element={<SkillSquareLayout />}>
          <Route index element={<Probe />} />
          <Route path="detail" element={<Probe />} />
        </Route>
        <Route path="/chat" element={null} />
      </Routes>
    </MemoryRouter>,
  );

const ids = (skills: readonly Skill[] = []) => skills.map(({ skillId }) => skillId);
const inGroup = () =>
  square.enabledState.data?.created.map(({ skillId, isEnabled }) => `${skillId}${isEnabled ? '' : ' off'}`);

beforeEach(() => {
  own = skillsNumbered(38);
  enabled = skillsNumbered(2);
  hold = undefined;
  vi.spyOn(console, 'error').mockReturnValue();
  vi.stubGlobal('zlobject', { shellreq: () => JSON.stringify({ loginname: 'me' }) });
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    const name = url.split('/').pop()!;
    const data = answers[name]?.(JSON.parse(String(init.body ?? '{}')));
    if (!name.startsWith('t')) await hold;
    return new Response(JSON.stringify({ code: 0, data }));
  });
});

it.each([
  ['/skillSquare', 'enabled'],
  ['/skillSquare?tab=created', 'created'],
  // Not for everybody.
  ['/skillSquare?tab=internal', 'enabled'],
  [{ pathname: '/skillSquare', state: { initialTab: 'community' } }, 'community'],
  [{ pathname: '/skillSquare', state: { initialTab: 'nothing' } }, 'enabled'],
])('opens %j at the tab "%s"', async (address, tab) => {
  await open(address);
  expect(square.activeKey).toBe(tab);
});

it('opens again at the tab that the reader left for the chat', async () => {
  await open('/skillSquare?tab=created');
  await act(async () => square.setActiveKey('community'));
  await act(async () => navigate('/chat'));
  await act(async () => navigate(-1));
  expect(square.activeKey).toBe('community');
});

it('misses no skill behind one that was deleted', async () => {
  await open('/skillSquare?tab=created');
  await vi.waitFor(() => expect(ids(square.activeList?.data)).toHaveLength(36));
  await act(() => deleteSkill('3'));
  await vi.waitFor(() => expect(ids(square.activeList?.data).slice(-1)).toEqual(['37']));
  expect(ids(square.activeList?.data)).not.toContain('3');
});

it('begins a list anew that a change has overtaken, without a word', async () => {
  let release = () => undefined as void;
  hold = new Promise((resolve) => (release = resolve));
  await open('/skillSquare?tab=community');
  await act(() => toggleSkill({ skillId: '1', enabled: true }));
  await act(async () => release());
  await vi.waitFor(() => expect(ids(square.activeList?.data)).toEqual(['c1']));
});

it.each<[string, boolean, string, boolean, string[]]>([
  ['keeps what was switched off here', false, '1', true, ['1 off', '2']],
  ['drops what was switched off elsewhere', false, '1', false, ['2']],
  ['puts in front what was switched on', true, '9', false, ['9', '1', '2']],
])('%s', async (_name, isOn, skillId, isKept, expected) => {
  await open('/skillSquare');
  await vi.waitFor(() => expect(inGroup()).toEqual(['1', '2']));
  await act(() => toggleSkill({ skillId, enabled: isOn }));
  const found = { skill: { skillId }, fromTab: 'created', sourceTab: 'created' } as const;
  await act(async () => square.syncSkillEnabledState(found, isOn, isKept));
  expect(inGroup()).toEqual(expected);
});

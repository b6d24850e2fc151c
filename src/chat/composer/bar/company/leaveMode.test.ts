// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { leaveMode } from './leaveMode';

const { AGENT, DEFAULT, REASON } = FLOW_TYPE_MAP;

// Each left holds the expected chat mode and skill ids. Only deep research without an expert keeps
// skills: s1 and s2 go on in AGENT, while s1 chosen in agent mode is dropped.
it.each([
  { from: 'deep research with skills', chatMode: REASON, skills: ['s1', 's2'], left: [AGENT, ['s1', 's2']] },
  { from: 'deep research', chatMode: REASON, skills: [], left: [DEFAULT, []] },
  { from: 'agent mode with skills', chatMode: AGENT, skills: ['s1'], left: [DEFAULT, []] },
  { from: 'an expert', chatMode: AGENT, expert: 'macro', skills: ['s1'], left: [DEFAULT, []] },
])('leaves $from', ({ chatMode, expert, skills, left }) => {
  // The rows share one store, so each sets all three values; without an expert, undefined replaces
  // the one before.
  appStore.dispatch(a2aActions.setOrvexConfigs({ chatMode }));
  appStore.dispatch(a2aActions.setActiveSubAgent(expert));
  appStore.dispatch(a2aActions.setSelectedSkills(skills.map((skillId) => ({ skillId }))));
  leaveMode();
  const { orvexConfigs, selectedSkills, activeSubAgent } = appStore.getState().a2a;
  expect([orvexConfigs.chatMode, selectedSkills.map(({ skillId }) => skillId)]).toEqual(left);
  // Holds for the research rows too, where leaveMode doesn't call setPartner.
  expect(activeSubAgent).toBeNull();
});

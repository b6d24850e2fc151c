import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { acquireSendLock } from '~/chat/engine/conversation/sendLock';
import type { SkillTaps } from '~/chat/engine/item/useAnswerEvents';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { startNewSession } from './startNewSession';

const chatMode = FLOW_TYPE_MAP.CREATE_SKILL;

/** Does nothing while another question is on its way. */
function whenIdle(act: () => void): void {
  const lock = acquireSendLock(appStore);
  if (!lock) return;
  try {
    act();
  } finally {
    lock.release();
  }
}

/** What the skills of an answer do in the chat itself. */
export const skillTaps: SkillTaps = {
  onSkillTask: (skill, question) =>
    whenIdle(() => {
      appStore.dispatch(a2aActions.setSelectedSkills([skill]));
      appStore.dispatch(a2aActions.setOrvexConfigs({ chatMode }));
      const item = { question, loading: true, chatMode, selectedSkillIds: [skill.skillId] };
      appStore.dispatch(a2aActions.appendQAItem(item));
    }),
  onNewSkill: (skill) =>
    whenIdle(() => startNewSession({ targetChatMode: chatMode, selectedSkills: [skill] })),
};

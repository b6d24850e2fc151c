import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { isDeepResearchSkill } from '~/app/base/conversation/conversationMode';
import type { EditingSkill, SessionMode } from '~/chat/engine/store/A2AState';
import type { QAItem, SelectedSkill } from '~/chat/engine/conversation/QAItem';

const CHAT_MODES: Record<SessionMode, string> = {
  DEFAULT: FLOW_TYPE_MAP.DEFAULT,
  AGENT: FLOW_TYPE_MAP.AGENT,
  REASON: FLOW_TYPE_MAP.REASON,
  FACTCHECK: FLOW_TYPE_MAP.FACTCHECK,
  CREATE_SKILL: FLOW_TYPE_MAP.CREATE_SKILL,
  SKILL_QA: FLOW_TYPE_MAP.AGENT,
};

export const sessionModeToChatMode = (mode: SessionMode | null | undefined): string =>
  (mode && CHAT_MODES[mode]) ?? FLOW_TYPE_MAP.DEFAULT;

/** Questions of older conversations name their skills in words only. */
const SKILL_REQUEST = new RegExp(
  [
    String.raw`(使用|帮我修改)[^]+?技能[:：]`,
    String.raw`(using|help me edit)\s[^]+?\sskill\s*:`,
    String.raw`\{(技能名|skill)\s*:\s*[^}]+\}`,
  ].join('|'),
  'i',
);

type AskedWith = Partial<
  Pick<QAItem, 'chatMode' | 'selectedSkillIds' | 'selectedSkillMetas' | 'activeSubAgent' | 'question'>
>;

export function getSessionModeOfQuestion(item: AskedWith = {}): SessionMode {
  const { chatMode, selectedSkillIds = [], selectedSkillMetas = [], activeSubAgent, question = '' } = item;
  const skills = [...selectedSkillIds.map((skillId) => ({ skillId })), ...selectedSkillMetas];
  if (chatMode === FLOW_TYPE_MAP.REASON || skills.some(isDeepResearchSkill)) return 'REASON';
  if (chatMode === FLOW_TYPE_MAP.FACTCHECK) return 'FACTCHECK';
  const isAgentWork = activeSubAgent || skills.length > 0 || chatMode === FLOW_TYPE_MAP.AGENT;
  return isAgentWork || SKILL_REQUEST.test(question) ? 'AGENT' : 'DEFAULT';
}

interface ComposerChoices {
  chatMode?: string;
  selectedSkills?: SelectedSkill[];
  editingSkill?: EditingSkill | null;
  activeSubAgent?: string | null;
}

export function getSessionModeOfComposer({
  chatMode = FLOW_TYPE_MAP.DEFAULT,
  selectedSkills = [],
  editingSkill,
  activeSubAgent,
}: ComposerChoices): SessionMode {
  if (editingSkill?.skillId) return 'CREATE_SKILL';
  if (chatMode === FLOW_TYPE_MAP.REASON) return 'REASON';
  if (chatMode === FLOW_TYPE_MAP.FACTCHECK) return 'FACTCHECK';
  const isAgentWork = activeSubAgent || chatMode === FLOW_TYPE_MAP.AGENT || selectedSkills.length > 0;
  return isAgentWork ? 'AGENT' : 'DEFAULT';
}

/** The agent knows a skill in a question by this tag, whatever language the user reads. */
export const formatSkillPrefix = (skills: SelectedSkill[] = []): string =>
  skills
    .map(({ nameCn, nameEn, skillId }) => nameCn || nameEn || skillId)
    .filter(Boolean)
    .map((label) => `{技能：${label}}`)
    .join('');

export const filterReasoningSkills = <Skill extends SelectedSkill>(skills: Skill[] = []): Skill[] =>
  skills.filter((skill) => !isDeepResearchSkill(skill));

/** The skills that go with the next question: the one being edited, else those chosen. */
export const getSendSkills = ({
  selectedSkills = [],
  editingSkill,
}: Pick<ComposerChoices, 'selectedSkills' | 'editingSkill'>): SelectedSkill[] =>
  editingSkill?.skillId ? [editingSkill] : selectedSkills.filter(({ skillId }) => skillId);

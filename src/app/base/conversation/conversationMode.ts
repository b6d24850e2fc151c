import { DEEP_RESEARCH_SKILL_NAME, FLOW_TYPE_MAP } from './chatConstants';

/** Quick chat, deep research, agent. */
export type ConversationMode = '0' | '2' | '12';

const MODE_NAMES = { '0': 'quick_chat', '2': 'deep_research', '12': 'agent_mode' } as const;

/** Accepts a mode or its name; anything else is quick chat. */
export function normalizeConversationMode(value: unknown): ConversationMode {
  const text = String(value ?? '').trim();
  const modes = Object.keys(MODE_NAMES) as ConversationMode[];
  return modes.find((mode) => text === mode || text === MODE_NAMES[mode]) ?? '0';
}

/** The name under which the profile service keeps a mode. */
export const conversationModeName = (mode: unknown) => MODE_NAMES[normalizeConversationMode(mode)];

interface SkillNames {
  skillId?: string;
  nameCn?: string;
  nameEn?: string;
}

/** Deep research is the agent mode with one fixed skill. */
export function chatModeForConversationMode(mode: unknown): {
  chatMode: string;
  selectedSkills: Required<SkillNames>[];
} {
  const normalized = normalizeConversationMode(mode);
  if (normalized !== '2') return { chatMode: normalized, selectedSkills: [] };
  const name = DEEP_RESEARCH_SKILL_NAME;
  return { chatMode: FLOW_TYPE_MAP.AGENT, selectedSkills: [{ skillId: name, nameCn: name, nameEn: name }] };
}

/** The second form is the same name, decoded wrongly before it was stored. */
const DEEP_RESEARCH_NAMES = [DEEP_RESEARCH_SKILL_NAME, '娣卞害鐮旂┒'];

export function isDeepResearchSkill(skill: SkillNames | null | undefined): boolean {
  if (!skill) return false;
  return [skill.skillId, skill.nameCn || skill.nameEn].some((name) =>
    DEEP_RESEARCH_NAMES.includes(name ?? ''),
  );
}

/** Profiles of several ages keep the mode in different places; the first that holds one counts. */
const PROFILE_PATHS = [
  'defaultConversationMode',
  'defaultChatMode',
  'conversationMode',
  'chatMode',
  'preferences.defaultConversationMode',
  'preferences.defaultChatMode',
  'personalisation.defaultConversationMode',
  'personalization.defaultConversationMode',
];

function valueAt(record: unknown, path: string): unknown {
  let value = record;
  for (const name of path.split('.')) {
    if (typeof value !== 'object' || value === null || Array.isArray(value)) return undefined;
    value = (value as Record<string, unknown>)[name];
  }
  return value;
}

function parseRecord(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}

export function conversationModeFromProfile(profile: unknown): ConversationMode | null {
  for (const record of [profile, parseRecord(valueAt(profile, 'supplementaryJson'))]) {
    for (const path of PROFILE_PATHS) {
      const value = valueAt(record, path);
      if (String(value ?? '').trim()) return normalizeConversationMode(value);
    }
  }
  return null;
}

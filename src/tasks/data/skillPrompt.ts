import { translate } from '~/i18n/translate';

/** How prompts of older tasks name the skill that they use. */
const SKILL_PREFIX = /^使用[『[](.+?)[』\]]技能[：:]\s*/;

export const skillUsingPrompt = (name: string): string =>
  name ? translate('SkillUsingPrompt', { name }) : '';

export const skillNameFromPrompt = (prompt: string): string => SKILL_PREFIX.exec(prompt)?.[1] ?? '';

export const stripSkillPrompt = (prompt: string): string => prompt.replace(SKILL_PREFIX, '');

import { translate } from '~/i18n/translate';

export const PROJECT_NAME_MAX_LENGTH = 15;
const MESSAGE_FILES = 5;

/** What is wrong with a trimmed name, in words for the user. */
export function validateProjectName(name: string | undefined): string | null {
  if (!name?.trim()) return translate('work.projectNameMissing');
  const isFine = name.length <= PROJECT_NAME_MAX_LENGTH && !/\s|[\ud800-\udfff]/.test(name);
  return isFine ? null : translate('work.projectNameInvalid');
}

export const validateProjectForm = (name: string, agents: readonly string[] | undefined): string | null =>
  validateProjectName(name) ?? (agents?.length ? null : translate('work.expertMissing'));

export const checkMessageFileCount = (files: readonly unknown[]): string =>
  files.length > MESSAGE_FILES ? translate('work.tooManyFiles') : '';

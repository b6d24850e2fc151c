export const PROJECT_NAME_MAX_LENGTH = 15;
const MESSAGE_FILES = 5;

/** What is wrong with a trimmed name, in words for the user. */
export function validateProjectName(name: string | undefined): string | null {
  if (!name?.trim()) return '请输入项目名称';
  const isFine = name.length <= PROJECT_NAME_MAX_LENGTH && !/\s|[\ud800-\udfff]/.test(name);
  return isFine ? null : '项目名称最多 15 字，不能包含空格或表情';
}

export const validateProjectForm = (name: string, agents: readonly string[] | undefined): string | null =>
  validateProjectName(name) ?? (agents?.length ? null : '请至少选择一名专家');

export const checkMessageFileCount = (files: readonly unknown[]): string =>
  files.length > MESSAGE_FILES ? '单条消息最多发送 5 个文件，请移除多余文件后重试' : '';

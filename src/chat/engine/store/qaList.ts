import type { QuestionFileRef } from '../conversation/ChatAttachment';
import type { QAItem } from '../conversation/QAItem';

const MAX_REFERENCE_TASKS = 10;

export const referenceTaskIdsOf = (qaList: QAItem[]): string[] =>
  qaList
    .map((item) => item.taskId)
    .filter(Boolean)
    .slice(-MAX_REFERENCE_TASKS);

/** A question without a file of its own is about the files that were attached last. */
export function inheritedFileIds(earlier: QAItem[]): QuestionFileRef[] | undefined {
  const withFiles = earlier.filter((item) => item.fileIds?.length);
  return withFiles[withFiles.length - 1]?.fileIds?.map((file) => ({ ...file, fileRecall: '0' }));
}

/** The ids "x_1" and "x_2" belong together; any other stands alone. */
function shareGroup(id: string): string[] {
  const [first, second] = id.split('_');
  return second ? [`${first}_1`, `${first}_2`] : [id];
}

/** A list replaces the choice, one id toggles itself with its group. */
export function toggledShareIds(chosen: string[], ids: string | string[]): string[] {
  if (Array.isArray(ids)) return [...ids];
  const group = shareGroup(ids);
  const others = chosen.filter((id) => !group.includes(id));
  return chosen.includes(ids) ? others : [...chosen, ...group.filter((id) => !chosen.includes(id))];
}

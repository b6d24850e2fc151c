import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import { isRecord } from '~/app/base/records/read';
import { normalizeSkillId } from '~/chat/skills/skillRecords';
import { checkTaskReply, writeTasks } from './taskRequest';

export interface ReadMark {
  /** The task or alert. */
  source?: number | string;
  contextId: number | string;
  businessCode?: number | string;
}

/** The user has read what a task has found out. */
export async function markTaskRecordRead(mark: ReadMark): Promise<void> {
  const { source = '', businessCode = DEFAULT_BUSINESS_CODE } = mark;
  const contextId = normalizeSkillId(mark.contextId);
  if (source !== '') normalizeSkillId(source);
  const reply = await writeTasks('/api/scheduled/records/mark-read', { source, contextId, businessCode });
  if (reply === true) return;
  const { data } = checkTaskReply(reply, true);
  if (isRecord(data) && (data.contextId ?? contextId) !== contextId)
    throw new Error('Read confirmation context mismatch');
}

import { parseMeetingKey } from '../../records/meetingKey';
import { MeetingServiceError } from '../../records/MeetingServiceError';

const positiveId = (value: unknown): number | undefined => {
  const id = Number(value);
  return Number.isSafeInteger(id) && id > 0 ? id : undefined;
};

function required(value: unknown, message: string): number {
  const id = positiveId(value);
  if (!id) throw new MeetingServiceError(message);
  return id;
}

/** Of a public meeting's key, or its bare number. */
export function requireLiveId(meetingId: unknown): number {
  const { kind, id } = parseMeetingKey(meetingId);
  return required(kind === 'amtg' ? '' : id, '该会议没有可操作的市场会议 ID');
}

export const requireAmtgId = (amtgId: unknown): number => required(amtgId, '无效的会议记录 ID');

export const requireAiTaskId = (amtgId: unknown): number => required(amtgId, '无效的 AI 听会任务 ID');

import { type Fields, isRecord, recordOf } from '~/app/base/records/read';
import { getBridgeUserInfo } from '~/app/host/hostBridge';
import { getUserId } from '~/app/host/hostUser';
import { requestOther } from '~/app/net/requestLayer';
import { commandCode } from '~/market/data/client/commandCode';
import type { MeetingChange } from '../../records/notes/MeetingNotes';
import { asText } from '../../records/rowValues';
import { meetingCall } from '../service/meetingRequest';
import { meetingServicePaths } from '../service/meetingServicePaths';

function meetingUserId(): string {
  const { zoltUserId, userid, userId, id } = getBridgeUserInfo() ?? {};
  return String(zoltUserId || userid || userId || id || getUserId()).trim();
}

function normalizeMarginChange(value: unknown): MeetingChange[] {
  const row = recordOf(value);
  const detail = recordOf(row.detail);
  const read = (source: Fields, name: string, other = name) => asText(source[name] ?? source[other]).trim();
  const metric = read(row, 'metric');
  const keyStatement = read(row, 'keyStatement', 'key_statement');
  if (!metric && !keyStatement) return [];
  return [
    {
      metric,
      keyStatement,
      change: read(row, 'change'),
      statementDate: read(row, 'statementDate', 'statement_date'),
      changeReason: read(row, 'changeReason', 'change_reason'),
      meetingId: read(detail, 'meeting_id', 'meetingId'),
      meetingTitle: read(detail, 'meeting_title', 'meetingTitle'),
      meetingUrl: read(detail, 'meeting_url', 'meetingUrl'),
    },
  ];
}

/** The first list on the way down: replies of the data service wrap their rows more than once. */
function findRows(value: unknown, depth = 4): unknown[] {
  if (Array.isArray(value)) return value;
  if (!isRecord(value) || depth === 0) return [];
  for (const name of ['data', 'result', 'rows', 'list', 'records', 'items']) {
    const rows = findRows(value[name], depth - 1);
    if (rows.length) return rows;
  }
  return [];
}

/** Which figures of the company have changed since it last spoke of them. */
export async function loadMarginChanges(liveId: number, language: string): Promise<MeetingChange[]> {
  const userId = meetingUserId();
  if (!userId) return [];
  const data = await meetingCall({
    path: meetingServicePaths.liveTypeById,
    body: { liveId },
    language,
    timeoutMs: 6000,
  });
  const { zoltCodes } = recordOf(data);
  const code = [zoltCodes]
    .flat()
    .map(asText)
    .find((text) => text.trim());
  const arg = code && commandCode(code.trim());
  if (!arg) return [];
  const reply = await requestOther({
    url: '/aggregation/dataAgent/data/query',
    method: 'POST',
    params: { serviceId: '203600', userId, params: { condition: `templateId:T414 AND arg:${arg}` } },
    language,
    retryOnSessionError: false,
    includeErrorBody: true,
  });
  return findRows(reply).flatMap(normalizeMarginChange);
}

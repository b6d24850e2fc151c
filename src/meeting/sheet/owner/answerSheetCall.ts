/*
 * Carries out one call from the form in the phone's sheet and returns its result, with news for
 * the page's screens where there is some. The method name picks the work; each step checks the
 * sheet's kind and state first and throws a message for the user when it can't go on. The marks on
 * OwnedSheet outlast a single call, which is how repeated work is refused. Uploads run in the
 * store, and the sheet sees them only as snapshots without the file.
 */
import { parseUrl } from '~/app/base/links/parseUrl';
import { type Fields, recordOf } from '~/app/base/records/read';
import { CREATION_SCOPES, type invalidateMeetingLists } from '../../data/cache/meetingCacheInvalidation';
import type { Meeting } from '../../records/Meeting';
import { isMeetingDate, resolveMeetingDateRange } from '../../records/meetingDateHelpers';
import { asText } from '../../records/rowValues';
import {
  isOutcomeUnknown,
  isUploadTaskActive,
  type MeetingUploadSnapshot,
  type MeetingUploadStore,
} from '../../upload/createMeetingUploadStore';
import type { MeetingSheetKind, MeetingSheetNews } from '../meetingSheetResults';

/** The one sheet of the phone's that is open. */
export interface OwnedSheet {
  requestId: string;
  kind: MeetingSheetKind;
  language: string;
  origin: string;
  /** Whose it is. */
  owner: string;
  /** Runs until the sheet has called for the first time. */
  loadTimer?: ReturnType<typeof setTimeout>;
  /** Files that were taken: each once. */
  files: Set<string>;
  /**
   * Stays set for the life of the sheet, unlike the two below, which are taken back when their
   * work ends.
   */
  isDateApplied?: boolean;
  isCreating?: boolean;
  isTransferring?: boolean;
}

export interface SheetServices {
  store: MeetingUploadStore;
  /** Whose session it is. */
  getSession: () => string;
  createAiMeeting: (form: { meetingInfo: string; language: string }) => Promise<Meeting>;
  fetchFile: (url: string) => Promise<Response>;
  invalidate: typeof invalidateMeetingLists;
}

interface SheetCall {
  sheet: OwnedSheet;
  method: string;
  payload: Fields;
  /** False once the sheet has closed or somebody else is signed in. */
  isCurrent: () => boolean;
}

interface SheetAnswer {
  result: unknown;
  /** What the page's screens hear once the sheet has its answer. */
  news?: MeetingSheetNews;
}

export const SHEET_EXPIRED = '会议面板已失效';

const FILES = 'orvexapp://localhost/__meeting_recording_file__/';

/**
 * The return type `never` tells the compiler that nothing after a failed check runs, so `response`
 * counts as present after its check.
 */
function refuse(reason: string): never {
  throw new Error(reason);
}

/** The upload as another page may know it: without its file. */
export function snapshotForSheet(store: MeetingUploadStore): MeetingUploadSnapshot {
  const snapshot = store.getSnapshot();
  if (!snapshot.task) return snapshot;
  // `retryable` only says that the file is still held, whatever the phase: a task in "preparing"
  // has it true as well. The error is cut down to three plain fields.
  const { file, error, ...task } = snapshot.task;
  const { message = '', code, outcomeUnknown = false } = error ?? {};
  return {
    ...snapshot,
    task: { ...task, file: null, retryable: !!file, error: error && { message, code, outcomeUnknown } },
  };
}

function applyDate({ sheet, payload }: SheetCall): SheetAnswer {
  if (sheet.kind !== 'date' || sheet.isDateApplied) refuse('日期面板已失效');
  const [start, end] = [asText(payload.startDate), asText(payload.endDate)];
  if (!isMeetingDate(start) || !isMeetingDate(end)) refuse('日期范围无效');
  // Set only after the checks, so a wrong date such as 2025-02-30 doesn't use up the sheet.
  sheet.isDateApplied = true;
  const range = resolveMeetingDateRange(start, end);
  return { result: range, news: { action: 'date-applied', ...range } };
}

async function createAi({ sheet, payload }: SheetCall, services: SheetServices): Promise<SheetAnswer> {
  if (sheet.kind !== 'ai' || sheet.isCreating) refuse('会议创建正在处理中');
  // Set before the first await, so a second call finds it while the request is still running.
  sheet.isCreating = true;
  try {
    const meetingInfo = asText(payload.meetingInfo).trim();
    const record = await services.createAiMeeting({ meetingInfo, language: sheet.language });
    // The user may have changed during the request, and these lists would then be somebody else's.
    if (services.getSession() === sheet.owner) services.invalidate(CREATION_SCOPES);
    return { result: record, news: { action: 'created', record } };
  } finally {
    sheet.isCreating = false;
  }
}

/** Only what the phone keeps of its sheets' files, however the address is written. */
const fileAddress = (url: unknown): string => {
  // Parsing folds ".." before the prefix is compared, so an address that climbs out of the folder
  // fails. What can't be parsed becomes an empty string, which the caller refuses.
  const { href: address = '' } = parseUrl(url) ?? {};
  return address.startsWith(FILES) ? address : '';
};

/** The phone has put the sheet's file together. */
async function startUpload(
  { sheet, payload, isCurrent }: SheetCall,
  { store, fetchFile }: SheetServices,
): Promise<SheetAnswer> {
  const { size } = payload;
  const url = fileAddress(payload.url);
  if (!url || !Number.isSafeInteger(size) || Number(size) <= 0) refuse('录音文件无效');
  // One transfer at a time, each address once per sheet, and none while the store is at work on a
  // task.
  if (sheet.isTransferring || sheet.files.has(url) || isUploadTaskActive(store.getSnapshot().task))
    refuse('上传任务已开始');
  sheet.files.add(url);
  sheet.isTransferring = true;
  try {
    // A failed request and a bad status end in the same message below.
    const response = await fetchFile(url).catch(() => undefined);
    if (!response?.ok) refuse('无法读取录音文件');
    // Recordings have up to a gigabyte: as a blob it stays where it is.
    const bytes = await response.blob();
    // Reading the file took time: the sheet may have closed or its user gone, and then nothing may
    // be uploaded.
    if (!isCurrent()) refuse(SHEET_EXPIRED);
    if (bytes.size !== size) refuse('录音文件不完整');
    const name = asText(payload.name) || 'recording.m4a';
    const file = new File([bytes], name, { type: asText(payload.type) || bytes.type });
    store.syncSession();
    // Read again after the waiting. The check above stops only active tasks; an accepted one, or
    // one whose outcome is unknown, must not be replaced either.
    const { task } = store.getSnapshot();
    if (task?.phase === 'accepted' || isOutcomeUnknown(task)) refuse('请先处理已有上传结果');
    // Not awaited: the answer shows the task as just started, and later changes reach the sheet as
    // snapshots.
    void store.start({ file, language: sheet.language });
    return { result: { snapshot: snapshotForSheet(store) } };
  } finally {
    sheet.isTransferring = false;
  }
}

function retry({ sheet }: SheetCall, store: MeetingUploadStore): void {
  const { task } = store.getSnapshot();
  // With an unknown outcome the recording may already have arrived, so a retry could upload it
  // twice.
  const canRetry = (task?.phase === 'failed' || task?.phase === 'cancelled') && !isOutcomeUnknown(task);
  if (!task?.file || !canRetry) refuse('当前任务不能重试');
  void store.start({ file: task.file, language: task.language || sheet.language });
}

/** Does what the form in the sheet asks for; fails with a message for its user. */
export async function answerSheetCall(call: SheetCall, services: SheetServices): Promise<SheetAnswer> {
  const { sheet, method, payload } = call;
  const { store, invalidate } = services;
  // Its argument is awaited before it runs, so the snapshot shows the store after the change.
  const stateAfter = (changed: boolean, news?: MeetingSheetNews) => ({
    result: { changed, snapshot: snapshotForSheet(store) },
    news,
  });
  if (method === 'snapshot') {
    // Of all methods only this one stops the load timer; a sheet that never asks for a snapshot is
    // given up when the time is over.
    clearTimeout(sheet.loadTimer);
    return { result: { snapshot: snapshotForSheet(store) } };
  }
  // These two check the sheet's kind themselves, so they come before the rule that the rest
  // belongs to upload sheets.
  if (method === 'apply-date') return applyDate(call);
  if (method === 'create-ai') return createAi(call, services);
  if (sheet.kind !== 'upload') refuse('会议操作类型不匹配');
  const record = payload.record === undefined ? undefined : recordOf(payload.record);
  switch (method) {
    case 'start-upload':
      return startUpload(call, services);
    case 'cancel':
      return stateAfter(await store.cancel());
    case 'dismiss':
      return stateAfter(await store.dismiss());
    case 'acknowledge-unknown':
      return stateAfter(await store.acknowledgeUnknown(Number(payload.taskId)));
    case 'retry':
      retry(call, store);
      return stateAfter(true);
    case 'created':
      invalidate(CREATION_SCOPES);
      return stateAfter(true, { action: method, record });
    case 'view-records':
    case 'view-links':
      return stateAfter(true, { action: method, record });
    default:
      return refuse('不支持的会议操作');
  }
}

import { recordOf } from '~/app/base/records/read';
import type { GenerationStatus, Meeting } from '../../records/Meeting';
import { normalizeAmtgDetail } from '../../records/normalizeMeeting';
import { parseMeetingAbstract, parseMeetingNotes } from '../../records/notes/parseMeetingNotes';
import { isRestrictedMeeting } from '../../records/ownership/isRestrictedMeeting';
import { presentOf, numberOr } from '../../records/rowValues';
import { ensureDetailFound } from '../service/ensureDetailFound';
import { requireAiTaskId } from '../service/meetingIds';
import { LIST_LIMIT_MS } from '../service/meetingLists';
import { meetingCall } from '../service/meetingRequest';
import { meetingServicePaths as paths } from '../service/meetingServicePaths';
import { meetingServiceLanguage } from '../service/sendToMeetingService';
import { detailParts } from './detailParts';
import { mergeMeetingContent } from './mergeMeetingContent';
import { readTranscript } from './readTranscript';

async function readRecord(amtgId: number, language: string) {
  const data = await meetingCall({
    path: paths.amtgDetail,
    body: { amtgId },
    language,
    timeoutMs: LIST_LIMIT_MS,
  });
  return ensureDetailFound(data, language);
}

/** How far the assistant has got with a task. */
export async function getAiMeetingTask(amtgId: unknown, wanted?: string): Promise<Meeting> {
  const language = meetingServiceLanguage(wanted);
  const id = requireAiTaskId(amtgId);
  const data = await readRecord(id, language);
  const detail = recordOf(data.detail);
  return {
    ...normalizeAmtgDetail(data, id, { locale: language }),
    amtgStatus: numberOr(presentOf(data.status, detail.status), 0),
    generationStatus: recordOf(data.generationStatus ?? detail.generationStatus) as GenerationStatus,
    mediaStatus: presentOf(data.mediaStatus, detail.mediaStatus) as Meeting['mediaStatus'],
  };
}

/** A record of the user's own, with what was written down of it. */
export async function loadAmtgDetail(amtgId: number, language: string): Promise<Meeting> {
  const locale = { locale: language };
  const record = normalizeAmtgDetail(await readRecord(amtgId, language), amtgId, locale);
  const isRestricted = isRestrictedMeeting(record);
  const ask = (path: string) => meetingCall({ path, body: { amtgId }, language });
  const { load, failedParts } = detailParts();
  const [digest, abstract, transcript] = await Promise.all([
    load('minutes', () => ask(paths.amtgDigest)),
    load('minutes', () => ask(paths.amtgAbstract)),
    isRestricted ? null : load('transcript', () => ask(paths.amtgCaption).then(readTranscript(language))),
  ]);
  const content = mergeMeetingContent({
    notes: digest ? parseMeetingNotes(digest, locale) : null,
    abstract: parseMeetingAbstract(abstract, locale),
    transcript,
  });
  const { url = '', downloadUrl = '' } = record;
  const media = isRestricted || !(url || downloadUrl) ? undefined : { broadcastUrl: url, downloadUrl };
  return {
    ...record,
    ...(isRestricted && {
      url: undefined,
      downloadUrl: undefined,
      downloadUrlV2: undefined,
      broadcastUrl: undefined,
      liveStreamUrl: undefined,
    }),
    media,
    content,
    failedParts: failedParts(),
    hasMinutes: content.minutes.length > 0,
    hasAbstract: !!content.abstract,
    hasCaption: !!content.transcript?.length,
    hasPlayback: !isRestricted && (record.hasPlayback || !!media),
  };
}

/*
 * Guides a recording from announcement to record. Prepare hands out a signature, Apply opens a
 * session and gives credentials for storage, Commit checks the stored bytes and gives a file id,
 * and notify turns the file into a record of the user. Each step leaves its result on the shared
 * upload object, where the next one looks for it.
 */
import { randomUUID } from 'node:crypto';
import { addRecord, RELATIONS } from '../../meetings/MeetingBook';
import { finishSoon } from '../../meetings/recordings';
import { clearVod, findUpload, newCredentials, signatureFor, uploadOf } from '../../meetings/vodAccounts';
import { answered, fieldsOf } from '../../meetings/withMeetingToken';
import { type Call, type Service, signedIn } from '../../service';

const refuse = (code: number, message: string) => ({ code, message, data: null });

/** Where files may lie. Nobody answers at their own addresses here. */
const regions = ['north', 'south'].map((region) => ({ region, domain: `${region}.storage.invalid` }));

const actions: Record<string, (fields: Record<string, unknown>) => unknown> = {
  PrepareUploadUGC: () => answered({ appId: 7, cosRegionList: regions }),
  ApplyUploadUGC: ({ signature, vodSessionKey, videoName, videoSize, storageRegion }) => {
    // Never undefined here, because act resolves the signature before it runs an action.
    const upload = uploadOf(signature)!;
    // The same session gets new credentials.
    const isKnown = vodSessionKey !== undefined && vodSessionKey === upload.sessionKey;
    // A new session must state the name and the exact announced size. A known session skips this,
    // and the test for undefined keeps a first call without a key from matching an upload that has
    // none yet.
    if (!isKnown && (!videoName || videoSize !== upload.fileSize)) return refuse(10004, '文件信息不符');
    // Assigned once, so asking again keeps the session key while the credentials are renewed.
    upload.sessionKey ??= randomUUID();
    const region = String(storageRegion ?? 'north');
    return answered({
      vodSessionKey: upload.sessionKey,
      appId: 7,
      storageBucket: 'meetings',
      storageAppId: 7,
      storageRegionV5: region,
      StorageRegionV5: region,
      timestamp: Math.floor(Date.now() / 1000),
      tempCertificate: newCredentials(),
      video: { storagePath: upload.storagePath },
    });
  },
  CommitUploadUGC: ({ signature, vodSessionKey }) => {
    const upload = uploadOf(signature)!;
    if (vodSessionKey !== upload.sessionKey) return refuse(10005, '上传会话无效');
    // Without stored bytes the length is undefined, which also differs from the size, so an upload
    // that never finished is refused here.
    if (upload.bytes?.length !== upload.fileSize) return refuse(10006, '文件尚未传完');
    // Committing again returns the same file id.
    upload.fileId ??= randomUUID();
    return answered({ fileId: upload.fileId });
  },
};

function act(call: Call) {
  const fields = fieldsOf(call);
  const action = actions[call.query.get('Action') ?? ''];
  if (!action) return refuse(10001, '未知操作');
  // The signature is required for every action, even for Prepare, which doesn't read it.
  return uploadOf(fields.signature) ? action(fields) : refuse(10002, '签名无效');
}

/** Video on demand, and the two doors through which the application's own service lets a recording in and out. */
export const service: Service = {
  routes: {
    'POST /v3/index.php': act,
    'POST /backup/v3/index.php': act,
    'POST /api/v0/orvex-meeting-vod/prepare': signedIn((call, { userid }) => {
      const { fileName, fileSize } = fieldsOf(call);
      // The comparison is negated so that a size that isn't a number is refused along with zero
      // and negative ones.
      if (typeof fileName !== 'string' || !fileName || !(Number(fileSize) > 0))
        return refuse(400, '文件信息不完整');
      return answered(signatureFor(userid, fileName, Number(fileSize)));
    }),
    'POST /api/v0/orvex-meeting-vod/notify': signedIn((call, { userid }) => {
      const { fileId, outsideFileId } = fieldsOf(call);
      const upload = findUpload((one) => one.fileId === fileId && one.outsideFileId === outsideFileId);
      // An upload before its commit has no fileId, so a request without one could match it; the
      // first test stops that. Another user's file gets the same answer as a missing one.
      if (!fileId || upload?.userId !== userid) return refuse(404, '文件不存在');
      if (upload.isTaken) return refuse(409, '文件已提交');
      // Set before the record is added, so the same file can become a record only once; a second
      // notice gets 409.
      upload.isTaken = true;
      // Only the last extension goes: "call.part1.mp3" becomes "call.part1".
      const title = upload.fileName.replace(/\.[^.]*$/, '');
      const record = addRecord({
        userId: userid,
        relationType: RELATIONS.recording,
        title,
        titleEn: title,
        startAt: Date.now(),
        endAt: Date.now(),
        status: 40,
        bytes: upload.bytes,
      });
      finishSoon(record);
      return answered({ amtgId: record.amtgId });
    }),
  },
  reset: clearVod,
};

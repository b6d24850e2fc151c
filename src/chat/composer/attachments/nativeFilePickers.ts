import { newId } from '~/app/base/records/dataHelpers';
import { openCameraPicker, openDocumentPicker, openImagePicker } from '~/app/host/hostBridge';
import { hasHostMember } from '~/app/host/zlobject';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { attachmentRecord, type ChatAttachment } from '~/chat/engine/conversation/ChatAttachment';
import type { ConversationStore } from '~/chat/engine/store/ConversationStore';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { attachmentKey, attachmentsOf, publishAttachments } from './attachmentsOf';
import { parseUploadFilesPayload, type PickerKind, toNativeAttachment } from './nativeUploads';
import { uploadManager, uploadOwnerKey } from './uploadManager';

const MAX_NATIVE_FILES = 10;

const NATIVE_PICKERS = {
  document: {
    member: 'showFilterOpenFilePicker',
    prefix: 'REQ_DOC_',
    filterType: 'all',
    open: openDocumentPicker,
  },
  image: {
    member: 'showFilterPicturesPicker',
    prefix: 'REQ_IMG_',
    filterType: 'image',
    open: openImagePicker,
  },
  camera: {
    member: 'showFilterPhotoPicker',
    prefix: 'REQ_CAM_',
    filterType: 'image',
    open: openCameraPicker,
  },
} as const;

/**
 * Uploads that no composer follows any more, the oldest first: the host goes on reporting them. They count only while
 * the list still holds their file.
 */
const releasedUploadTaskIds = new Set<string>();
const MAX_RELEASED = 1024;

function release(id: string): void {
  if (!id) return;
  releasedUploadTaskIds.delete(id);
  releasedUploadTaskIds.add(id);
  if (releasedUploadTaskIds.size > MAX_RELEASED) {
    releasedUploadTaskIds.delete(releasedUploadTaskIds.values().next().value!);
  }
}

export interface NativePickerOptions {
  /** Add to the attachments instead of replacing them. */
  preserveQueue?: boolean;
  /** Offer videos beside the pictures. */
  includeVideo?: boolean;
}

/** For whom files are being chosen, and to which others they will be added. */
export interface UploadOwner {
  owner: string;
  session: string;
  attached: string;
}

/** The host's file pickers, whose uploads the host runs and reports, and the way for files that the page picks itself. */
export function createNativeFilePickers(store: ConversationStore) {
  const readState = () => store.getState().a2a;
  let isAttached = false;
  let lastKind: PickerKind = 'image';
  /** What the files of the open picker will do to the list. */
  let awaited: 'replace' | 'append' | undefined;
  /** Uploads that were listed here. One that no longer is was removed, replaced or sent with its question. */
  const followed = new Set<string>();
  const follow = (id: string) => id && followed.add(id);

  function open(
    kind: PickerKind,
    { preserveQueue = false, includeVideo = false }: NativePickerOptions,
  ): boolean {
    const picker = NATIVE_PICKERS[kind];
    if (!hasHostMember(picker.member)) return false;
    lastKind = kind;
    awaited = preserveQueue ? 'append' : 'replace';
    const filterType = kind === 'image' && includeVideo ? 'all' : picker.filterType;
    picker.open({ filterType, requestId: picker.prefix + newId() }).catch((error: unknown) => {
      awaited = undefined;
      console.error('openNativePicker failed for', kind, error);
      void showToast(translate('MyProfilePickerFailed'));
    });
    return true;
  }

  function takeReports(payload: unknown): void {
    const listed = new Map(attachmentsOf(readState()).map((entry) => [attachmentKey(entry), entry]));
    listed.forEach((_, id) => follow(id));
    const reports = parseUploadFilesPayload(payload)
      .map((report) => ({ ...report, id: String(report.localTaskId ?? '') }))
      .filter(({ id }) => listed.has(id) || !releasedUploadTaskIds.has(id));
    const fresh = new Set(reports.map(({ id }) => id).filter((id) => !followed.has(id)));

    // Earlier files are reported while a picker is open, too, and one that is closed without a choice never answers.
    if (awaited && fresh.size) {
      const replaces = awaited === 'replace';
      awaited = undefined;
      if ((replaces ? 0 : listed.size) + fresh.size > MAX_NATIVE_FILES) {
        fresh.forEach(release);
        void showToast(translate('MaxUploadFiles'));
        return;
      }
      if (replaces) listed.clear();
    }
    const current = reports.filter(({ id }) => listed.has(id) || fresh.has(id));
    for (const { id, ...report } of current) {
      const known = listed.get(id);
      follow(id);
      listed.set(id, toNativeAttachment(report, lastKind, known && attachmentRecord(known)));
    }
    // After its last report the host may use an id again.
    for (const { id, fileStatus } of reports) {
      if (!listed.has(id) && Number(fileStatus) !== 0) followed.delete(id);
    }
    if (current.length) publishAttachments(store, [...listed.values()]);
  }

  /** From now on the host's reports come here; returns the way back. */
  function attach(): () => void {
    const previous = window.uploadFiles;
    window.uploadFiles = takeReports;
    isAttached = true;
    return () => {
      isAttached = false;
      [...followed, ...attachmentsOf(readState()).map(attachmentKey)].forEach(release);
      followed.clear();
      if (window.uploadFiles) window.uploadFiles = previous;
    };
  }

  /** Removes one attachment, or all. The host can't be told to stop: its further reports are ignored. */
  function cancelCurrentUpload(entry?: ChatAttachment): void {
    const key = entry && attachmentKey(entry);
    uploadManager(store).cancel(key);
    awaited = undefined;
    const files = attachmentsOf(readState());
    publishAttachments(store, key === undefined ? [] : files.filter((one) => attachmentKey(one) !== key));
  }

  async function uploadBrowserFiles(files: File[]): Promise<boolean> {
    if (!isAttached) return false;
    const isAccepted = await uploadManager(store).start(files);
    if (!isAccepted && files.length) void showToast(translate('ChatUploadMaxFiles'));
    return isAccepted;
  }

  const captureUploadOwner = (): UploadOwner => ({
    owner: uploadOwnerKey(readState()),
    session: resolveSessionId(),
    // Not how far they are: uploads get on while the user chooses.
    attached: attachmentsOf(readState()).map(attachmentKey).join(),
  });

  return {
    attach,
    openNativeDocumentPicker: (options: NativePickerOptions = {}) => open('document', options),
    openNativeImagePicker: (options: NativePickerOptions = {}) => open('image', options),
    openNativeCameraPicker: (options: NativePickerOptions = {}) => open('camera', options),
    cancelCurrentUpload,
    uploadBrowserFiles,
    captureUploadOwner,
    isUploadOwnerCurrent: ({ owner, session, attached }: UploadOwner): boolean => {
      const now = captureUploadOwner();
      return now.owner === owner && now.session === session && now.attached === attached;
    },
  };
}

export type NativeFilePickers = ReturnType<typeof createNativeFilePickers>;

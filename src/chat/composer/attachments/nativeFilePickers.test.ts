// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { attachmentKey, attachmentsOf } from './attachmentsOf';
import { createNativeFilePickers, type NativeFilePickers } from './nativeFilePickers';

const UNDER_WAY = 0;
const UPLOADED = 1;
const FAILED = -1;

let pickers: NativeFilePickers;
let detach: () => void;

function mount(): void {
  pickers = createNativeFilePickers(appStore);
  detach = pickers.attach();
}

beforeEach(() => {
  window.zlobject = { showFilterOpenFilePicker: vi.fn(), showFilterPhotoPicker: vi.fn() };
  appStore.dispatch(a2aActions.clearChatDoc());
  mount();
});
afterEach(() => {
  detach();
  delete window.zlobject;
});

/** As the host writes it: JSON text, one entry for each file. */
function report(fileStatus: number, ...ids: string[]): void {
  const files = ids.map((id) => ({
    localTaskId: id,
    fileStatus,
    fileName: `${id}.pdf`,
    fileId: fileStatus === UPLOADED ? `file-${id}` : '',
  }));
  window.uploadFiles?.(JSON.stringify(files));
}

const attached = () => attachmentsOf(appStore.getState().a2a);
const listed = () => attached().map(attachmentKey).join(' ');
const ids = (prefix: string, count: number) =>
  Array.from({ length: count }, (_, index) => `${prefix}${index}`);

it('replaces the attachments with what a picker brings, or adds to them', () => {
  pickers.openNativeDocumentPicker();
  report(UNDER_WAY, 'a1', 'a2');
  pickers.openNativeDocumentPicker({ preserveQueue: true });
  report(UNDER_WAY, 'a3');
  expect(listed()).toBe('a1 a2 a3');
  pickers.openNativeDocumentPicker();
  // News of the earlier files is no choice of new ones.
  report(UPLOADED, 'a1');
  expect(listed()).toBe('a1 a2 a3');
  report(UNDER_WAY, 'a4');
  expect(listed()).toBe('a4');
  report(FAILED, 'a4');
  expect(appStore.getState().a2a.chatDoc).toMatchObject({ loading: false, error: true, fulfilled: false });
});

it.each([
  ['refuses the eleventh file', 'b', true, 3],
  ['counts no file that will be replaced', 'c', false, 8],
])('%s', (_name, prefix, preserveQueue, count) => {
  report(UNDER_WAY, ...ids(`${prefix}old`, 3));
  pickers.openNativeDocumentPicker({ preserveQueue });
  report(UNDER_WAY, ...ids(prefix, 8));
  report(UPLOADED, ...ids(prefix, 8));
  expect(attached()).toHaveLength(count);
});

it('hears no more of a removed file until the host has done with it', () => {
  report(UNDER_WAY, 'd1', 'd2');
  pickers.cancelCurrentUpload(attached()[0]);
  report(UNDER_WAY, 'd1');
  report(UPLOADED, 'd1', 'd2');
  expect(listed()).toBe('d2');
  report(UNDER_WAY, 'd1');
  expect(listed()).toBe('d2 d1');
});

it('follows the files that a later composer still shows, not the others', () => {
  report(UNDER_WAY, 'e1', 'e2');
  pickers.cancelCurrentUpload(attached()[0]);
  detach();
  mount();
  report(UPLOADED, 'e1', 'e2');
  expect(listed()).toBe('e2');
  expect(appStore.getState().a2a.chatDoc.fulfilled).toBe(true);
});

it('names a photo, and links to it by its stored name', () => {
  pickers.openNativeCameraPicker();
  const stored = { uploadedFileName: "a (1)'s.jpg", fileId: 'f 1' };
  window.uploadFiles?.({ localTaskId: 7, fileStatus: '1', ...stored });
  expect(attached()).toMatchObject([
    {
      localTaskId: '7',
      fulfilled: true,
      file: {
        fileName: expect.stringMatching(/^camera-\d+\.jpg$/),
        fileLink: expect.stringMatching(/\/getFileStream\/a%20%281%29%27s\.jpg\?fileId=f%201$/),
        docType: '0',
        fileExt: 'JPG',
      },
    },
  ]);
});

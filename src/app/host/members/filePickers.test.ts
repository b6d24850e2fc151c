// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openCameraPicker, openDocumentPicker, openImagePicker } from './filePickers';

const screen = vi.fn();

beforeEach(() => {
  screen.mockReset();
  window.zlobject = { showFilterOpenFilePicker: vi.fn(), showFilterPicturesPicker: vi.fn() };
  window.uploadFiles = screen;
});
afterEach(() => {
  delete window.zlobject;
  delete window.uploadFiles;
});

it.each([
  ['text', '{"files":[1]}', [1]],
  ['an object', { files: [1] }, [1]],
  ['a list of reports', [{ fileStatus: 0 }], []],
  ['no JSON', 'oops', []],
])('resolves with the files of a result that is %s, and hands it on', async (_name, result, files) => {
  const picked = openDocumentPicker({ filterType: 'all' });
  expect(window.zlobject?.showFilterOpenFilePicker).toHaveBeenCalledWith('{"filterType":"all"}');
  window.uploadFiles?.(result);
  expect(await picked).toEqual(files);
  expect(screen).toHaveBeenCalledExactlyOnceWith(result);
  expect(window.uploadFiles).toBe(screen);
});

it('ends a picker that was closed without an answer when the next one opens', async () => {
  const closed = openDocumentPicker();
  const next = openImagePicker();
  expect(await closed).toEqual([]);
  window.uploadFiles?.({ files: ['b'] });
  expect(await next).toEqual(['b']);
  expect(screen).toHaveBeenCalledOnce();
  expect(window.uploadFiles).toBe(screen);
});

it('goes on passing reports when a later handler still calls it', async () => {
  const picked = openDocumentPicker();
  const ours = window.uploadFiles;
  const later = vi.fn((result: unknown) => ours?.(result));
  window.uploadFiles = later;
  window.uploadFiles({ files: [1] });
  window.uploadFiles({ files: [2] });
  expect(await picked).toEqual([1]);
  expect(screen).toHaveBeenCalledTimes(2);
  expect(window.uploadFiles).toBe(later);
});

it('rejects what the host can’t pick', async () => {
  await expect(openCameraPicker()).rejects.toThrow('unsupported');
});

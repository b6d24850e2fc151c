import { expect, it } from 'vitest';
import { buildCloudLibraryAttachment, cloudLibraryAttachmentPath } from './cloudLibraryAttachment';

const entry = { id: 'a', path: 'a', type: 'file', name: '年报 (1).PDF', file_id: 'f_1', size: 3 };
const ORIGIN = 'https://files.example';

it('names a file by an address that is its own', () => {
  const attachment = buildCloudLibraryAttachment(entry, ORIGIN);
  expect(attachment).toMatchObject({
    type: 'application/pdf',
    fileExtension: '.pdf',
    fileExt: 'PDF',
    size: 3,
  });
  expect(cloudLibraryAttachmentPath(attachment)).toBe('/trellin/files/f_1/%E5%B9%B4%E6%8A%A5%20(1).PDF');
});

it.each([
  [{}, 'http://files.example', '文件服务地址无效'],
  [{ size: -1 }, ORIGIN, '文件大小无效'],
  [{ size: 1.5 }, ORIGIN, '文件大小无效'],
  [{ name: 'a/b' }, ORIGIN, '资料库附件标识无效'],
  [{ file_id: 'x'.repeat(257) }, ORIGIN, '资料库附件标识无效'],
  [{ file_id: undefined }, ORIGIN, '资料库附件标识无效'],
])('refuses %j at %s', (change, origin, message) => {
  expect(() => buildCloudLibraryAttachment({ ...entry, ...change }, origin)).toThrow(message);
});

it.each([
  [{ url: `${ORIGIN}/trellin/files/f_1/a.pdf?x=1`, fileLink: undefined }],
  [{ url: `${ORIGIN}/trellin/files/f_2/a.pdf`, fileLink: undefined }],
  [{ fileLink: 'https://other.example/trellin/files/f_1/a.pdf' }],
])('refuses an attachment whose address is another one: %j', (change) => {
  const attachment = { ...buildCloudLibraryAttachment({ ...entry, name: 'a.pdf' }, ORIGIN), ...change };
  expect(() => cloudLibraryAttachmentPath(attachment)).toThrow('资料库附件地址不一致');
});

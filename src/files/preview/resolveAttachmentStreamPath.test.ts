// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { resolveAttachmentStreamPath } from './resolveAttachmentStreamPath';

const stream = '/ZoltBrevantWeb/node/getFileStream';

it.each([
  [{ fileId: 'f 1', fileLink: `${stream}/a.pdf?fileId=f+1` }, 'f%201'],
  [{ docId: 'd1', url: `${PRODUCT_ORIGIN}${stream}/a.pdf?fileId=d1`, storedFileName: 'a.pdf' }, 'd1'],
])('reads %j from the page’s own origin', (attachment, id) => {
  expect(resolveAttachmentStreamPath(attachment)).toBe(`${stream}/file?fileId=${id}`);
});

it.each([
  ['附件地址不受支持', `https://other.example${stream}/a.pdf?fileId=f1`],
  ['附件地址不受支持', `${stream}/a.pdf?fileId=f1#x`],
  ['附件地址不受支持', `${stream}/a%2Fb.pdf?fileId=f1`],
  ['附件地址不受支持', '/elsewhere/a.pdf?fileId=f1'],
  ['附件标识不一致', `${stream}/a.pdf?fileId=f1&fileId=f1`],
  ['附件标识不一致', `${stream}/a.pdf?fileId=f2`],
  ['附件文件名不一致', `${stream}/b.pdf?fileId=f1`],
])('refuses with "%s" the address %s', (message, fileLink) => {
  expect(() => resolveAttachmentStreamPath({ fileId: 'f1', fileLink, storedFileName: 'a.pdf' })).toThrow(
    message,
  );
});

import { expect, it } from 'vitest';
import { readPickedPicture } from './readPickedPicture';

const picked = (src: string) => ({ state: 'picked', src });

it.each([
  ['a picture', 'data:image/png;base64,AA', picked('data:image/png;base64,AA')],
  ['a path', '/storage/1.jpg', picked('/storage/1.jpg')],
  ['its content', '{"base64":"AA"}', picked('data:image/jpeg;base64,AA')],
  ['its content and kind', { base64: 'AA', mimeType: 'image/png' }, picked('data:image/png;base64,AA')],
  ['an upload under way', '[{"fileStatus":0,"fileName":"a.jpg"}]', { state: 'uploading' }],
  ['a finished one on the phone', [{ fileStatus: '1', localPath: '/a.jpg' }], picked('/a.jpg')],
  [
    'a finished one in the cloud, beside a failed one',
    '[{"fileStatus":-1},{"fileStatus":1,"fileName":"a b(1).jpg","fileId":"f 1"}]',
    { state: 'stored', path: '/ZoltBrevantWeb/node/getFileStream/a%20b%281%29.jpg?fileId=f%201' },
  ],
  ['a failed one', { fileStatus: -1 }, { state: 'failed' }],
  ['nothing', '', { state: 'waiting' }],
  ['an empty list', '[]', { state: 'waiting' }],
])('reads %s', (_name, payload, result) => {
  expect(readPickedPicture(payload)).toEqual(result);
});

import { randomUUID } from 'node:crypto';
import { picturesIn, type UploadedPicture } from '../../picturesIn';
import { Reply, signedIn, type Service } from '../../service';

const MAX_BYTES = 5 * 1024 * 1024;

const pictures = new Map<string, UploadedPicture>();

/** Portraits, and pictures that go with feedback. */
export const service: Service = {
  routes: {
    'POST /api/upload/image': signedIn(async (call) => {
      const files = await picturesIn(call, 'files');
      if (files.some(({ bytes }) => bytes.length > MAX_BYTES))
        return new Reply(413, { code: 413, success: false, message: '图片不能超过5MB', data: null });
      if (!files.length || files.some(({ type }) => !type))
        return { code: 415, success: false, message: '仅支持图片文件', data: null };
      const data = files.map((file) => {
        const id = randomUUID();
        pictures.set(id, file);
        return `/imageWeb/uploads/${id}`;
      });
      return { code: 0, success: true, message: 'success', data };
    }),
    'GET /imageWeb/uploads/:id': signedIn(({ params }) => {
      const picture = pictures.get(params.id);
      return picture ? new Reply(200, picture.bytes, { 'content-type': picture.type! }) : new Reply(404);
    }),
  },
  reset: () => pictures.clear(),
};

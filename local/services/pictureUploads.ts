/*
 * Takes uploaded pictures, keeps them in memory under random ids and hands them out again by id.
 * An upload is all or nothing: the sizes of all files are checked, then their kinds, and only
 * after that is the first one stored.
 */
import { randomUUID } from 'node:crypto';
import { Reply, signedIn, type Call, type Service } from '../service';

const MAX_BYTES = 5 * 1024 * 1024;

/** By their beginnings: what a page says of a file is no proof. */
const KINDS: [type: string, beginning: string][] = [
  ['image/png', '\x89PNG\r\n\x1a\n'],
  ['image/jpeg', '\xff\xd8\xff'],
  ['image/gif', 'GIF8'],
  ['image/webp', 'RIFF'],
];

/**
 * latin1 turns each byte into the one character of the same code, so the beginnings above can be
 * compared as strings. A file that matches none of them has no type.
 */
const typeOf = (bytes: Buffer) =>
  KINDS.find(([, beginning]) => bytes.toString('latin1', 0, beginning.length) === beginning)?.[0];

const pictures = new Map<string, { type: string; bytes: Buffer }>();

async function filesOf({ bytes, headers }: Call): Promise<Buffer[]> {
  // A Response is used here for its form parser. The boundary between the parts stands in the
  // content type, so that header has to go along with the bytes.
  const form = await new Response(new Uint8Array(bytes), {
    headers: { 'content-type': headers['content-type'] ?? '' },
  }).formData();
  // Plain text fields sent under the same name are left out.
  const files = form.getAll('files').filter((file) => file instanceof Blob);
  return Promise.all(files.map(async (file) => Buffer.from(await file.arrayBuffer())));
}

/** Portraits, and pictures that go with feedback. */
export const service: Service = {
  routes: {
    'POST /api/upload/image': signedIn(async (call) => {
      // A body that can't be read as a form counts as one without files and so ends in the 415
      // below.
      const files = await filesOf(call).catch((): Buffer[] => []);
      // A file of exactly 5,242,880 bytes still passes.
      if (files.some(({ length }) => length > MAX_BYTES))
        return new Reply(413, { code: 413, success: false, message: '图片不能超过5MB', data: null });
      const types = files.map(typeOf);
      // Unlike the 413 above, this is a plain object and no Reply: the 415 stands in the body
      // alone.
      if (!files.length || types.includes(undefined))
        return { code: 415, success: false, message: '仅支持图片文件', data: null };
      const data = files.map((bytes, place) => {
        const id = randomUUID();
        // The type can't be undefined here, since the check above has refused any upload with an
        // unknown kind.
        pictures.set(id, { type: types[place]!, bytes });
        return `/imageWeb/uploads/${id}`;
      });
      return { code: 0, success: true, message: 'success', data };
    }),
    'GET /imageWeb/uploads/:id': signedIn(({ params }) => {
      const picture = pictures.get(params.id);
      return picture ? new Reply(200, picture.bytes, { 'content-type': picture.type }) : new Reply(404);
    }),
  },
  reset: () => pictures.clear(),
};

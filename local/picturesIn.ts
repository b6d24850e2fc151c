import type { Call } from './service';

export interface UploadedPicture {
  /** Undefined for what is no picture. */
  type?: string;
  bytes: Buffer;
}

/** By their beginnings: what a page says of a file is no proof. */
const KINDS: [type: string, beginning: string][] = [
  ['image/png', '\x89PNG\r\n\x1a\n'],
  ['image/jpeg', '\xff\xd8\xff'],
  ['image/gif', 'GIF8'],
  ['image/webp', 'RIFF'],
];

const typeOf = (bytes: Buffer) =>
  KINDS.find(([, beginning]) => bytes.toString('latin1', 0, beginning.length) === beginning)?.[0];

/** The files that a form holds under a name; none when it isn't a form. */
export async function picturesIn({ bytes, headers }: Call, name: string): Promise<UploadedPicture[]> {
  const form = await new Response(new Uint8Array(bytes), {
    headers: { 'content-type': headers['content-type'] ?? '' },
  })
    .formData()
    .catch(() => new FormData());
  const files = form.getAll(name).filter((file) => file instanceof Blob);
  const contents = await Promise.all(files.map(async (file) => Buffer.from(await file.arrayBuffer())));
  return contents.map((content) => ({ type: typeOf(content), bytes: content }));
}

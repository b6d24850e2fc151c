/*
 * Takes in a file in numbered parts and joins them into the upload they belong to. A POST with
 * "uploads" opens a transfer and returns its id, PUTs add parts under that id, and a second POST
 * names the parts to join; DELETE gives the transfer up. Open transfers live in one map, while
 * finished bytes move to the upload itself, where the commit of the upload service looks for them.
 */
import { createHash, randomUUID } from 'node:crypto';
import { faultInSignature, findUpload } from '../../meetings/vodAccounts';
import { type Call, Reply, type Service } from '../../service';

/**
 * One mebibyte, required of each part except the last one named.
 */
const MIN_PART = 1024 * 1024;

interface Transfer {
  path: string;
  parts: Map<number, Buffer>;
}

const transfers = new Map<string, Transfer>();

const xml = (status: number, body: string) =>
  new Reply(status, `<?xml version="1.0"?>${body}`, { 'content-type': 'application/xml' });
const refuse = (status: number, code: string) => xml(status, `<Error><Code>${code}</Code></Error>`);

/** Sends only with a signature of the day, and only below the place that the upload was given. */
const signed =
  (handler: (call: Call, path: string) => Reply) =>
  (call: Call): Reply => {
    // The signature is checked before the path is looked up, so a badly signed call learns nothing
    // about which paths exist.
    const fault = faultInSignature(call);
    if (fault) return refuse(403, fault);
    const path = `/${call.params.rest}`;
    return findUpload(({ storagePath }) => storagePath === path)
      ? handler(call, path)
      : refuse(403, 'AccessDenied');
  };

const transferOf = ({ query }: Call, path: string) => {
  const transfer = transfers.get(query.get('uploadId') ?? '');
  // An id is valid only together with its own path; used with another path, it counts as unknown.
  return transfer?.path === path ? transfer : undefined;
};

/**
 * The quotes belong to the tag. PUT returns it in this form, and completing compares the whole
 * string.
 */
const tagOf = (bytes: Buffer) => `"${createHash('md5').update(bytes).digest('hex')}"`;

function begin(path: string): Reply {
  const id = randomUUID();
  transfers.set(id, { path, parts: new Map() });
  return xml(
    200,
    `<InitiateMultipartUploadResult><UploadId>${id}</UploadId></InitiateMultipartUploadResult>`,
  );
}

function complete(call: Call, path: string): Reply {
  const transfer = transferOf(call, path);
  if (!transfer) return refuse(404, 'NoSuchUpload');
  // Parts are joined in the order the body names them, not by number, and stored parts that aren't
  // named are left out.
  const named = [
    ...call.bytes.toString().matchAll(/<PartNumber>(\d+)<\/PartNumber>\s*<ETag>([^<]+)<\/ETag>/g),
  ];
  const parts = named.map(([, number, tag]) => ({
    bytes: transfer.parts.get(Number(number)),
    tag: tag.replace(/&quot;/g, '"'),
  }));
  // A part that was never sent, or whose tag differs from the stored bytes, spoils the whole
  // request. The transfer stays open, so the part can be sent again.
  if (!parts.length || parts.some(({ bytes, tag }) => !bytes || tagOf(bytes) !== tag)) {
    return refuse(400, 'InvalidPart');
  }
  // Sizes of 1 MiB, 1 MiB and 10 bytes pass; 10 bytes followed by 1 MiB fail.
  if (parts.slice(0, -1).some(({ bytes }) => bytes!.length < MIN_PART)) return refuse(400, 'EntityTooSmall');
  // The upload exists, because the signed wrapper has already found one for this path.
  const upload = findUpload(({ storagePath }) => storagePath === path)!;
  upload.bytes = Buffer.concat(parts.map(({ bytes }) => bytes!));
  transfers.delete(call.query.get('uploadId')!);
  return xml(200, '<CompleteMultipartUploadResult/>');
}

const PATH = '/storage/vod/:bucket/:region/*';

/** The object storage behind video on demand: files come in parts. */
export const service: Service = {
  routes: {
    [`POST ${PATH}`]: signed((call, path) =>
      call.query.has('uploads') ? begin(path) : complete(call, path),
    ),
    [`PUT ${PATH}`]: signed((call, path) => {
      const transfer = transferOf(call, path);
      if (!transfer) return refuse(404, 'NoSuchUpload');
      // Sending a number again replaces the earlier part, so a failed part can be repeated.
      transfer.parts.set(Number(call.query.get('partNumber')), call.bytes);
      return new Reply(200, '', { etag: tagOf(call.bytes) });
    }),
    [`DELETE ${PATH}`]: signed((call, path) => {
      if (!transferOf(call, path)) return refuse(404, 'NoSuchUpload');
      transfers.delete(call.query.get('uploadId')!);
      return new Reply(204);
    }),
    'GET /local/transfers': () =>
      [...transfers.values()].map(({ path, parts }) => ({ path, parts: parts.size })),
  },
  reset: () => transfers.clear(),
};

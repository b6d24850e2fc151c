/*
 * Keeps uploads and temporary storage keys in memory and checks the signatures of storage
 * requests. An upload is entered under its signature before any bytes arrive, and later steps find
 * that same object and fill in the rest. Keys are handed out separately; a storage request is
 * checked by computing its AWS Signature Version 4 again with the secret kept here. Clearing makes
 * earlier signatures and keys unknown.
 */
import { createHash, createHmac, randomUUID } from 'node:crypto';

/** One upload from its preparation to its record. */
export interface VodUpload {
  userId: string;
  outsideFileId: string;
  fileName: string;
  fileSize: number;
  /** Given with the storage place. */
  sessionKey?: string;
  storagePath: string;
  /** Once all bytes are registered. */
  fileId?: string;
  bytes?: Buffer;
  /** The meeting service takes a file once. */
  isTaken?: boolean;
}

export interface Credentials {
  secretId: string;
  secretKey: string;
  token: string;
  /** Seconds. */
  expiredTime: number;
}

const uploads = new Map<string, VodUpload>();
const credentials = new Map<string, Credentials>();

export const clearVod = (): void => {
  uploads.clear();
  credentials.clear();
};

/** Says who may send which file; nobody else's text does. */
export function signatureFor(userId: string, fileName: string, fileSize: number) {
  const outsideFileId = `outside-${randomUUID()}`;
  const signature = createHmac('sha256', 'vod').update(outsideFileId).digest('base64');
  const storagePath = `/meetings/${userId}/${outsideFileId}`;
  uploads.set(signature, { userId, outsideFileId, fileName, fileSize, storagePath });
  return { signature, outsideFileId };
}

/**
 * Gives the stored object itself, so what a caller sets on it is there at the next look.
 */
export const uploadOf = (signature: unknown): VodUpload | undefined => uploads.get(String(signature));

export const findUpload = (isIt: (upload: VodUpload) => boolean): VodUpload | undefined =>
  [...uploads.values()].find(isIt);

/** Half an hour, as the service does. */
export function newCredentials(): Credentials {
  const secretId = `id-${randomUUID()}`;
  const given = {
    secretId,
    secretKey: randomUUID(),
    token: randomUUID(),
    expiredTime: Math.floor(Date.now() / 1000) + 1800,
  };
  // Expired keys stay in the map, which lets faultInSignature tell ExpiredToken from an unknown
  // id.
  credentials.set(secretId, given);
  return given;
}

const hash = (text: string) => createHash('sha256').update(text).digest('hex');
/**
 * Raw bytes, not hex, because each result serves as the key of the next round.
 */
const hmac = (key: string | Buffer, text: string) => createHmac('sha256', key).update(text).digest();
/**
 * encodeURIComponent leaves these five signs alone, but the signature needs them encoded: "("
 * becomes %28.
 */
const encode = (text: string) =>
  encodeURIComponent(text).replace(/[!'()*]/g, (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`);

interface SignedRequest {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: Record<string, string | string[] | undefined>;
}

/** Why a request to the storage is refused; nothing when its signature is right. */
export function faultInSignature({ method, path, query, headers }: SignedRequest): string | undefined {
  // A header that doesn't match leaves all parts undefined; the lookup then finds no key and
  // returns before scope or names are used.
  const [, id, scope, names, signature] =
    /^AWS4-HMAC-SHA256 Credential=([^/]+)\/(\S+), SignedHeaders=(\S+), Signature=(\w+)$/.exec(
      String(headers.authorization),
    ) ?? [];
  const known = credentials.get(id);
  if (!known || headers['x-amz-security-token'] !== known.token) return 'InvalidAccessKeyId';
  if (known.expiredTime * 1000 < Date.now()) return 'ExpiredToken';
  const search = [...query].map((pair) => pair.map(encode).join('=')).sort();
  // Order and line breaks must equal what the client signed, including the empty line after the
  // headers. The path must come decoded: a %20 in it would become %2520.
  const text = [
    method,
    path.split('/').map(encode).join('/'),
    search.join('&'),
    ...names.split(';').map((name) => `${name}:${String(headers[name])}`),
    '',
    names,
    String(headers['x-amz-content-sha256']),
  ].join('\n');
  // Four rounds for a scope of date, region, service and aws4_request, each keyed by the result
  // before.
  const key = scope.split('/').reduce<string | Buffer>(hmac, `AWS4${known.secretKey}`);
  const signed = ['AWS4-HMAC-SHA256', headers['x-amz-date'], scope, hash(text)].join('\n');
  return hmac(key, signed).toString('hex') === signature ? undefined : 'SignatureDoesNotMatch';
}

/** Hashed between two turns of the event loop: some 30 ms on a slow phone. */
const SLICE_BYTES = 512 * 1024;

const toHex = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');

/** Pages on plain http or on the app's own scheme have no digest of the browser's. */
async function hashInSlices(bytes: Uint8Array): Promise<Uint8Array> {
  const { sha256 } = await import('@noble/hashes/sha2.js');
  const hash = sha256.create();
  for (let start = 0; start < bytes.length; start += SLICE_BYTES) {
    hash.update(bytes.subarray(start, start + SLICE_BYTES));
    await new Promise((resolve) => setTimeout(resolve));
  }
  return hash.digest();
}

/** In lower case. */
export async function sha256Hex(content: ArrayBuffer): Promise<string> {
  const { subtle } = window.crypto as Partial<Crypto>;
  return toHex(
    subtle
      ? new Uint8Array(await subtle.digest('SHA-256', content))
      : await hashInSlices(new Uint8Array(content)),
  );
}

import { resolveSessionId } from '~/app/net/resolveSessionId';
import { pathOnOwnOrigin } from '~/app/net/safeFileUrls';

/** Pictures kept for the next time they are shown. */
const MAX_PICTURES = 20;
const ATTEMPTS = 6;
const RETRY_MS = 1000;

/** Object URLs by the address that the screens gave, oldest first. */
const pictures = new Map<string, string>();
const loads = new Map<string, Promise<string>>();
/** How many mounted pictures show an address; theirs aren't revoked. */
const users = new Map<string, number>();

function evict(): void {
  for (const [address, objectUrl] of pictures) {
    if (pictures.size <= MAX_PICTURES) return;
    if (users.get(address)) continue;
    pictures.delete(address);
    URL.revokeObjectURL(objectUrl);
  }
}

/** A service that refuses says so in JSON, with status 200 too. */
async function refusal(response: Response): Promise<string> {
  const body = await response.json().catch(() => null);
  return body?.errorMessage || body?.message || 'INVALID_IMAGE_RESPONSE';
}

async function fetchOnce(path: string): Promise<string> {
  const sessionId = resolveSessionId();
  const response = await fetch(path, {
    headers: { 'zolt.sessionid': sessionId, zoltsessionid: sessionId },
  });
  if (!response.ok) throw response.statusText || `HTTP_${response.status}`;
  if (response.headers.get('content-type')?.includes('application/json')) throw await refusal(response);
  const blob = await response.blob();
  if (!blob.size) throw 'EMPTY_BLOB';
  return URL.createObjectURL(blob);
}

/** Pictures come from the page's own origin, whatever host their address names: the session counts only here. */
async function fetchAuthImage(address: string): Promise<string> {
  const url = new URL(address, window.location.href);
  const path = /^(data|blob):$/.test(url.protocol) ? address : pathOnOwnOrigin(url);
  for (let attempt = 1; ; attempt += 1) {
    try {
      return await fetchOnce(path);
    } catch (reason) {
      if (attempt === ATTEMPTS) throw reason;
      await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
    }
  }
}

export const cachedAuthImage = (address: string): string | undefined => pictures.get(address);

/** The picture's object URL; all who ask for an address meanwhile share one load, which stores what it brings. */
export function loadAuthImage(address: string): Promise<string> {
  const known = pictures.get(address);
  if (known) return Promise.resolve(known);
  let load = loads.get(address);
  if (!load) {
    load = fetchAuthImage(address)
      .then((objectUrl) => {
        pictures.set(address, objectUrl);
        evict();
        return objectUrl;
      })
      .finally(() => loads.delete(address));
    loads.set(address, load);
  }
  return load;
}

/** Keeps an address from being revoked until the returned function is called. */
export function holdAuthImage(address: string): () => void {
  users.set(address, (users.get(address) ?? 0) + 1);
  return () => {
    const left = users.get(address)! - 1;
    if (left) users.set(address, left);
    else users.delete(address);
    evict();
  };
}

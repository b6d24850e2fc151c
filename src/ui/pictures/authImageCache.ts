import { sessionHeaders } from '~/app/net/sessionHeaders';
import { pathOnOwnOrigin } from '~/app/net/safeFileUrls';

/** Pictures kept for the next time they are shown. */
const MAX_PICTURES = 20;
const ATTEMPTS = 6;
const RETRY_MS = 1000;

/** Object URLs, oldest first, by the account that saw them and the address that the screens gave. */
const pictures = new Map<string, string>();
const loads = new Map<string, Promise<string>>();
/** How many mounted pictures show one; theirs aren't revoked. */
const users = new Map<string, number>();

/** The same address can mean another picture to another account. */
const nameOf = (address: string, epoch: number) => `${epoch} ${address}`;

function evict(): void {
  for (const [name, objectUrl] of pictures) {
    if (pictures.size <= MAX_PICTURES) return;
    if (users.get(name)) continue;
    pictures.delete(name);
    URL.revokeObjectURL(objectUrl);
  }
}

/** A service that refuses says so in JSON, with status 200 too. */
async function refusal(response: Response): Promise<string> {
  const body = await response.json().catch(() => null);
  return body?.errorMessage || body?.message || 'INVALID_IMAGE_RESPONSE';
}

async function fetchOnce(path: string): Promise<string> {
  const response = await fetch(path, { headers: sessionHeaders() });
  if (!response.ok) throw response.statusText || `HTTP_${response.status}`;
  if (response.headers.get('content-type')?.includes('application/json')) throw await refusal(response);
  const blob = await response.blob();
  if (!blob.size) throw 'EMPTY_BLOB';
  return URL.createObjectURL(blob);
}

/** Pictures come from the page's own origin, whatever host their address names: the session counts only here. */
async function fetchAuthImage(address: string): Promise<string> {
  const path = pathOnOwnOrigin(new URL(address, window.location.href));
  for (let attempt = 1; ; attempt += 1) {
    try {
      return await fetchOnce(path);
    } catch (reason) {
      if (attempt === ATTEMPTS) throw reason;
      await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
    }
  }
}

/** `epoch` is that of the account scope. */
export const cachedAuthImage = (address: string, epoch: number): string | undefined =>
  pictures.get(nameOf(address, epoch));

/** The picture's object URL; all who ask for an address meanwhile share one load, which stores what it brings. */
export function loadAuthImage(address: string, epoch: number): Promise<string> {
  const name = nameOf(address, epoch);
  const known = pictures.get(name);
  if (known) return Promise.resolve(known);
  let load = loads.get(name);
  if (!load) {
    load = fetchAuthImage(address)
      .then((objectUrl) => {
        pictures.set(name, objectUrl);
        evict();
        return objectUrl;
      })
      .finally(() => loads.delete(name));
    loads.set(name, load);
  }
  return load;
}

/** Keeps a picture from being revoked until the returned function is called. */
export function holdAuthImage(address: string, epoch: number): () => void {
  const name = nameOf(address, epoch);
  users.set(name, (users.get(name) ?? 0) + 1);
  return () => {
    const left = users.get(name)! - 1;
    if (left) users.set(name, left);
    else users.delete(name);
    evict();
  };
}

/** The key of an upload that was granted, kept so that the same files can go on with it after a break. */
export interface UploadSession {
  read: () => Promise<string>;
  keep: (key: string) => Promise<void>;
  forget: () => Promise<void>;
}

async function keyOf(name: string): Promise<string> {
  const hash = await crypto.subtle.digest('SHA-1', new TextEncoder().encode(name));
  return `webugc_${Array.from(new Uint8Array(hash), (byte) => byte.toString(16).padStart(2, '0')).join('')}`;
}

/** Files are known again by name and size. */
export function uploadSession(files: readonly File[], isKept: boolean): UploadSession {
  const name = files.map((file) => `${file.name}_${file.size};`).join('');
  async function withKey<T>(act: (key: string) => T, otherwise: T): Promise<T> {
    try {
      return isKept ? act(await keyOf(name)) : otherwise;
    } catch {
      // Without storage the upload begins anew, nothing more.
      return otherwise;
    }
  }
  return {
    read: () => withKey((key) => localStorage.getItem(key) ?? '', ''),
    keep: (value) => withKey((key) => localStorage.setItem(key, value), undefined),
    forget: () => withKey((key) => localStorage.removeItem(key), undefined),
  };
}

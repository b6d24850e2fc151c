const PROJECT_FILE = /^\s*file:\/{3,}(?=project\/)/i;
const SCHEME = /^[^/?#]*?:/;
const SAFE_SCHEME = /^(https?|mailto):$/i;

/**
 * The address of a link or picture as it may stand in the page: web and mail addresses, paths, fragments and recognised
 * names. Everything else becomes "". Agents also name their files by the path on their own disk.
 */
export function safeAddress(written: unknown): string {
  const address = String(written ?? '')
    .replace(PROJECT_FILE, '/')
    .trim();
  if (address.startsWith('ner:')) return `#${address}`;
  const scheme = SCHEME.exec(address)?.[0];
  return !scheme || SAFE_SCHEME.test(scheme) ? address : '';
}

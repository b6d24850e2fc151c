/**
 * Length and 32-bit FNV-1a hash of a text: enough to tell owners and sessions apart, too little to use them. "" for an
 * empty text.
 */
export function identityHash(value: string): string {
  const text = value.trim();
  if (!text) return '';
  let hash = 0x811c9dc5;
  for (let index = 0; index < text.length; index += 1) {
    hash = Math.imul(hash ^ text.charCodeAt(index), 0x1000193);
  }
  return `${text.length}:${(hash >>> 0).toString(16).padStart(8, '0')}`;
}

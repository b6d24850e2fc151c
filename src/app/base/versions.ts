/** The value behind zeros, cut to its last `width` characters. */
const fixPreZero = (value: string | number, width: number): string =>
  `${'0'.repeat(width - 1)}${value}`.slice(-width);

/** Whether a version is the reference or a later one. Compares as many parts as the version has. */
export function checkVersion(version = '', reference = ''): boolean {
  const references = reference.split('.');
  const parts = version.split('.');
  const comparable = (part: string) => fixPreZero(part, 5);
  return (
    parts.map(comparable).join('') >= parts.map((_, index) => comparable(references[index] ?? '')).join('')
  );
}

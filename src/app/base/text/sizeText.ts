interface SizeOptions {
  /** Behind the point, by the unit; bytes have none. */
  digits?: Partial<Record<'KB' | 'MB', number>>;
  /** Leaves out zeros at the end: "2 MB". */
  isTrimmed?: boolean;
  /** For a size that nobody knows. */
  fallback?: string;
}

const KILOBYTE = 1024;
const MEGABYTE = KILOBYTE * KILOBYTE;

/** How large a file is: 1,536 bytes give "1.5 KB". */
export function sizeText(
  size: unknown,
  { digits: { KB = 1, MB = 1 } = {}, isTrimmed = true, fallback = '' }: SizeOptions = {},
): string {
  const bytes = Number(size);
  if (!Number.isFinite(bytes) || bytes <= 0) return fallback;
  if (bytes < KILOBYTE) return `${bytes} B`;
  const [number, unit] =
    bytes < MEGABYTE ? [(bytes / KILOBYTE).toFixed(KB), 'KB'] : [(bytes / MEGABYTE).toFixed(MB), 'MB'];
  return `${isTrimmed ? Number(number) : number} ${unit}`;
}

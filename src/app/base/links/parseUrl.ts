/** Undefined for what is no address. Old web views have neither `URL.parse` nor `URL.canParse`. */
export function parseUrl(value: unknown, base?: string | URL): URL | undefined {
  try {
    return new URL(String(value), base);
  } catch {
    return undefined;
  }
}

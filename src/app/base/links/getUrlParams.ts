/** "100%" and "1%%" are written bare in some links. */
function decodeValue(value: string): string {
  try {
    return decodeURIComponent(value.replace(/%%/g, '%25%').replace(/%$/, '%25'));
  } catch {
    return value;
  }
}

/** Reads a query without its "?". Unlike the platform's reader it leaves "+" as it is; the first of equal keys wins. */
export function getUrlParams(query = ''): Record<string, string | undefined> {
  const params: Record<string, string | undefined> = {};
  for (const pair of query.split('&')) {
    const end = pair.includes('=') ? pair.indexOf('=') : pair.length;
    const key = pair.slice(0, end);
    if (key) params[key] ??= decodeValue(pair.slice(end + 1));
  }
  return params;
}

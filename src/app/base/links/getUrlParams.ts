/** "100%" and "1%%" are written bare in some links. */
function decodeValue(value: string, decode = decodeURIComponent): string {
  try {
    return decode(value.replace(/%%/g, '%25%').replace(/%$/, '%25'));
  } catch {
    return value;
  }
}

function* pairsOf(query: string): Generator<[key: string, value: string]> {
  for (const pair of query.split('&')) {
    const end = pair.includes('=') ? pair.indexOf('=') : pair.length;
    if (end) yield [pair.slice(0, end), pair.slice(end + 1)];
  }
}

/** Reads a query without its "?". Unlike the platform's reader it leaves "+" as it is; the first of equal keys wins. */
export function getUrlParams(query = ''): Record<string, string | undefined> {
  const params: Record<string, string | undefined> = {};
  for (const [key, value] of pairsOf(query)) params[key] ??= decodeValue(value);
  return params;
}

/** One parameter of the page's address, whatever capitals it is written in. Escaped signs of addresses stay escaped. */
export function getQueryString(name: string): string {
  for (const [key, value] of pairsOf(window.location.search.slice(1)))
    if (key.toLowerCase() === name.toLowerCase()) return decodeValue(value, decodeURI);
  return '';
}

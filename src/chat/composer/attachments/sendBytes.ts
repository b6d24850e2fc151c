import { parseUrl } from '~/app/base/links/parseUrl';
import { sendWithProgress } from '~/app/net/sendWithProgress';
import type { PreparedUpload } from './uploadApi';
import { serviceHeaders } from './uploadApi';

export const STORAGE_PROVIDERS = ['cos', 'orvex', 'azure', 'minio'] as const;
export type StorageProvider = (typeof STORAGE_PROVIDERS)[number];

/** The scheme under which some hosts serve the page; they take the uploads of its own storage themselves. */
const APP_SCHEME = 'orvexapp:';
const APP_ORIGIN = 'orvexapp://localhost';
const OWN_STORAGE = '/aggregation/api/orvex/';

/** An address from a service, read against the page's; null unless it is a plain web address. */
export function webAddress(value: unknown): URL | null {
  const url = parseUrl(value ?? '', window.location.href);
  return url && /^https?:$/.test(url.protocol) && !url.username && !url.password ? url : null;
}

interface Destination {
  address: string;
  headers: Record<string, string>;
  /** The host reads the request itself and knows no files, only bytes. */
  takesBytes?: boolean;
}

/** Only our own storage may see the session; the others know the upload by its signed address. */
function destinationOf(provider: StorageProvider, prepared: PreparedUpload): Destination {
  const url = webAddress(prepared.presignedUrl || prepared.uploadUrl);
  if (!url) throw new Error('Invalid upload URL');
  const { protocol, host, origin } = window.location;
  const path = url.pathname + url.search;
  if (provider === 'cos') {
    // A proxy on the page's own origin passes it on.
    return {
      address: `${protocol}//${host}${path}`,
      headers: { ...(prepared.headers ?? prepared.params?.headers) },
    };
  }
  if (provider === 'azure') return { address: url.href, headers: { 'x-ms-blob-type': 'BlockBlob' } };
  if (provider === 'minio') return { address: url.href, headers: {} };
  if (protocol === APP_SCHEME && path.startsWith(OWN_STORAGE)) {
    return { address: APP_ORIGIN + path, headers: serviceHeaders(), takesBytes: true };
  }
  return { address: url.href, headers: url.origin === origin ? serviceHeaders() : {} };
}

interface Transfer {
  provider: StorageProvider;
  prepared: PreparedUpload;
  signal: AbortSignal;
  onPercent: (percent: number) => void;
}

/** Sends a file to its storage. Not by fetch, which can't tell how far an upload is. */
export async function sendBytes(
  file: File,
  { provider, prepared, signal, onPercent }: Transfer,
): Promise<void> {
  const { address, headers, takesBytes } = destinationOf(provider, prepared);
  const body = takesBytes ? await file.arrayBuffer() : file;
  const isTyped = Object.keys(headers).some((name) => name.toLowerCase() === 'content-type');
  if (!isTyped) headers['Content-Type'] = file.type || 'application/octet-stream';

  const method = provider === 'azure' || provider === 'minio' ? 'PUT' : 'POST';
  const { status } = await sendWithProgress({ url: address, method, headers, body, signal, onPercent });
  if (status < 200 || status >= 300) throw new Error(`Upload HTTP ${status}`);
}

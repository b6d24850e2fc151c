import { isRecord, recordOf } from '~/app/base/records/read';
import { asText } from './rowValues';

const PLAYBACK_FORMAT_ORDER = ['m3u8', 'flv', 'rtmp', 'mp3', 'mp4'];

export interface PlaybackSource {
  url: string;
  format: string;
}

const guessMediaFormat = (url: string): string =>
  PLAYBACK_FORMAT_ORDER.find((format) => new RegExp(`\\.${format}(\\?|$)`, 'i').test(url)) ?? '';

function candidate(value: unknown): PlaybackSource {
  const { url, type } = recordOf(value);
  return { url: asText(url), format: asText(type).toLowerCase() };
}

const plainAddress = (url: string): PlaybackSource[] => (url ? [{ url, format: guessMediaFormat(url) }] : []);

/** A list, one entry, either of them as JSON text, or just an address. */
function candidatesIn(value: unknown): PlaybackSource[] {
  if (Array.isArray(value)) return value.map(candidate);
  if (isRecord(value)) return [candidate(value)];
  const text = asText(value).trim();
  let parsed: unknown;
  try {
    parsed = text && JSON.parse(text);
  } catch {
    return plainAddress(text);
  }
  if (typeof parsed === 'object' && parsed !== null) return candidatesIn(parsed);
  return typeof parsed === 'string' ? plainAddress(parsed) : [];
}

const utf8 = (bytes: Uint8Array) => new TextDecoder().decode(bytes);

/** Hexadecimal text of Base64 text, followed by the reply's own key. */
function decodeSignedPlaylist(value: unknown, signKey: unknown): PlaybackSource[] {
  const hex = asText(value).trim();
  if (!/^(?:[\da-f]{2})+$/i.test(hex)) return [];
  const text = utf8(Uint8Array.from(hex.match(/../g) ?? [], (pair) => Number.parseInt(pair, 16)));
  const key = asText(signKey);
  const encoded = key && text.endsWith(key) ? text.slice(0, -key.length) : text;
  try {
    const bytes = atob(encoded.replace(/-/g, '+').replace(/_/g, '/'));
    return candidatesIn(utf8(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0))));
  } catch {
    return [];
  }
}

/** The address of a live stream that phones play best, from the lists that a reply carries in two forms. */
export function selectPlaybackSource({
  broadcastUrlV3,
  broadcastUrlV2,
  signKey,
}: Record<string, unknown>): PlaybackSource | undefined {
  const candidates = [
    ...decodeSignedPlaylist(broadcastUrlV3, signKey),
    ...candidatesIn(broadcastUrlV3),
    ...candidatesIn(broadcastUrlV2),
  ].filter(({ url }) => url);
  const best = PLAYBACK_FORMAT_ORDER.map((wanted) => candidates.find(({ format }) => format === wanted));
  const chosen = best.find(Boolean) ?? candidates[0];
  return chosen && { url: chosen.url, format: chosen.format || guessMediaFormat(chosen.url) };
}

import { type Fields, recordOf } from '~/app/base/records/read';
import { VOD_STORAGE_URL } from '~/app/base/settings';
import { asText } from '../../records/rowValues';
import type { StorageCredentials } from './uploadInParts';

/** Where files go, and with which keys, as the service has granted it. */
export interface StoragePlace {
  data: Fields;
  receivedAt: number;
}

const SECONDS = 1000;

/** The absolute address of a file there. */
export function addressIn({ data }: StoragePlace, region: string, path: string): string {
  const bucket = `${asText(data.storageBucket)}-${asText(data.storageAppId)}`;
  const folder = VOD_STORAGE_URL.replace('{bucket}', bucket).replace('{region}', region);
  return new URL(`${folder}/${path.replace(/^\//, '')}`, window.location.href).href;
}

function credentialsOf({ data, receivedAt }: StoragePlace): StorageCredentials {
  const { secretId, secretKey, token } = recordOf(data.tempCertificate);
  return {
    accessKeyId: asText(secretId),
    secretAccessKey: asText(secretKey),
    sessionToken: asText(token),
    clockSkewMs: Number(data.timestamp) * SECONDS - receivedAt,
  };
}

/** Hands out the keys, and renews them before they end: a large file takes longer than they last. */
export function credentialSource(
  first: StoragePlace,
  renew?: () => Promise<StoragePlace>,
): () => Promise<StorageCredentials> {
  let place = first;
  let from: number | undefined;
  let renewal: Promise<void> | undefined;
  return async () => {
    const { timestamp, tempCertificate } = place.data;
    const lifetimeMs = (Number(recordOf(tempCertificate).expiredTime) - Number(timestamp)) * SECONDS;
    from ??= Date.now();
    if (renew && Date.now() - from >= 0.9 * lifetimeMs) {
      renewal ??= renew()
        .then((newer) => {
          place = newer;
          from = Date.now();
        })
        .finally(() => {
          renewal = undefined;
        });
      await renewal;
    }
    return credentialsOf(place);
  };
}

/** Regions that forward what they get over quicker lines. */
const ACCELERATED = ['vod-upload-accelerate2', 'vod-upload-accelerate', 'vod-upload-proxy', 'vod-quic'];
const FORWARDING = ['vod-upload-accelerate2', 'vod-upload-proxy', 'vod-quic'];
/** All uploads of the page take turns. */
let turn = 2;

/** The way through such a region, where the service has named one. Beginnings and lists go straight. */
export function forwardingRoute({ data }: StoragePlace) {
  const region = asText(data.StorageRegionV5);
  if (!ACCELERATED.includes(region)) return undefined;
  return (address: URL): Record<string, string> => {
    if (address.href.includes('uploads')) return {};
    const { host } = address;
    address.host = host.replace(asText(data.storageRegionV5), FORWARDING[turn]);
    turn = (turn + 1) % FORWARDING.length;
    return address.host === host ? {} : { 'Vod-Forward-Cos': host };
  };
}

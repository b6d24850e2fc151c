import { recordOf, textOf } from '~/app/base/records/read';

export interface WechatSignature {
  appId: string;
  timestamp: string;
  nonceStr: string;
  signature: string;
}

interface SignatureRequest {
  /** The signature service. */
  apiUrl: string;
  signUrl: string;
  /** Hears which address the service has signed, also when the signature is of no use. */
  onReply?: (signedUrl: string) => void;
}

/** Lets a page use WeChat's functions. */
export async function fetchWechatSignature({
  apiUrl,
  signUrl,
  onReply,
}: SignatureRequest): Promise<WechatSignature> {
  const response = await fetch(`${apiUrl}?requrl=${encodeURIComponent(signUrl)}`, {
    method: 'POST',
    credentials: 'include',
  });
  if (!response.ok) throw new Error('Signature unavailable');
  const { status, data } = recordOf(await response.json());
  const { appId, timestamp, nonceStr, signature, url } = recordOf(data);
  onReply?.(textOf(url));
  const signed = {
    appId: textOf(appId),
    timestamp: textOf(timestamp),
    nonceStr: textOf(nonceStr),
    signature: textOf(signature),
  };
  if (status !== 0 || !Object.values(signed).every(Boolean)) throw new Error('Invalid signature');
  return signed;
}

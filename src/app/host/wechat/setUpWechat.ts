import { fetchWechatSignature } from './fetchWechatSignature';
import { getWechatConfig, getWechatSignUrl } from './getWechatConfig';
import { configureWechatSdk, loadWechatSdk, type WechatSdk, type WechatSetup } from './wechatSdk';

/** Lets the page use functions and tags of WeChat's browser. `onReply` hears which address was signed. */
export async function setUpWechat(
  functions: Pick<WechatSetup, 'jsApiList' | 'openTagList'>,
  onReply?: (signedUrl: string) => void,
): Promise<WechatSdk> {
  const [sdk, signature] = await Promise.all([
    loadWechatSdk(),
    fetchWechatSignature({
      apiUrl: getWechatConfig().signatureApiUrl,
      signUrl: getWechatSignUrl(),
      onReply,
    }),
  ]);
  await configureWechatSdk(sdk, signature, functions);
  return sdk;
}

import { isRecord, textOf } from '~/app/base/records/read';
import type { WechatSetup } from '~/app/host/wechat/wechatSdk';

/** What WeChat is shown to let the page open the phone app, or what the tester has to mend. */
export function getSignatureConfig(json: string, testAppId: string): { error?: string; value?: WechatSetup } {
  const appId = testAppId.trim();
  if (!appId) return { error: '请填写测试 AppID。' };
  let given: unknown;
  try {
    given = JSON.parse(json || '{}');
  } catch {
    given = undefined;
  }
  if (!isRecord(given)) return { error: '签名配置必须是有效 JSON。' };
  const signed = {
    timestamp: textOf(given.timestamp),
    nonceStr: textOf(given.nonceStr),
    signature: textOf(given.signature),
  };
  const missing = Object.entries(signed).find(([, value]) => !value);
  if (missing) return { error: `签名配置缺少 ${missing[0]}。` };
  const jsApiList = Array.isArray(given.jsApiList) ? given.jsApiList : [];
  return {
    value: { ...given, ...signed, appId, jsApiList, openTagList: ['wx-open-launch-app'] },
  };
}

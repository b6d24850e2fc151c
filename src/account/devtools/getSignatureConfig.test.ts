/*
 * Pins down which message `getSignatureConfig` gives for unusable input, and what it overrides or
 * passes through when the input is good.
 */
import { expect, it } from 'vitest';
import { getSignatureConfig } from './getSignatureConfig';

const SIGNED = { timestamp: '1', nonceStr: 'n', signature: 's' };

it.each([
  ['no app id', SIGNED, ' ', '请填写测试 AppID。'],
  ['no JSON', 'timestamp', 'wx1', '签名配置必须是有效 JSON。'],
  ['no object', [SIGNED], 'wx1', '签名配置必须是有效 JSON。'],
  ['nothing', '', 'wx1', '签名配置缺少 timestamp。'],
  ['a blank member', { ...SIGNED, nonceStr: ' ' }, 'wx1', '签名配置缺少 nonceStr。'],
])('refuses %s', (_case, signature, appId, error) => {
  // Strings go in raw, so a row can hold text that isn't JSON.
  const json = typeof signature === 'string' ? signature : JSON.stringify(signature);
  expect(getSignatureConfig(json, appId)).toEqual({ error });
});

it('signs for the tester’s app, whatever the signature says, and leaves the rest as it is', () => {
  const json = JSON.stringify({ ...SIGNED, appId: 'other', jsApiList: 'all', debug: true });
  // The AppID is trimmed and wins over `other`; `all` is no array, so the list becomes empty.
  expect(getSignatureConfig(json, ' wx1 ')).toMatchObject({
    value: { ...SIGNED, appId: 'wx1', jsApiList: [], debug: true, openTagList: ['wx-open-launch-app'] },
  });
});

// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { buildPushNotificationConfig } from './pushNotification';

it('leads a notification back into its conversation', () => {
  const { pushNotification } = buildPushNotificationConfig('https://a.test/?x=1', '会话', '', 'c1', 's');
  const url = new URL(pushNotification!.url);
  expect(url.searchParams.get('alert.redirectUrl')).toBe('https://a.test/?x=1');
  const { data } = JSON.parse(url.searchParams.get('redictMobileContent')!);
  expect(data.mainUrl).toMatch(/\/#\/zoltGPT\/true\?contextId=c1&from=scheduledPush&source=s$/);
  expect(buildPushNotificationConfig('https://a.test')?.pushNotification?.url).not.toMatch(
    /contextId|redict/,
  );
  expect(buildPushNotificationConfig('')).toEqual({});
});

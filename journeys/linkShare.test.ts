/*
 * Lets an advisor post a creative, then opens the posted address as two strangers, one in WeChat
 * and one in a plain browser. The address is taken from what the page handed to its host, so the
 * test follows the very link that others would receive. The requests of the strangers are then
 * checked apart from the advisor's. A second test separates a share that is unknown from a link
 * that is malformed.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { refuseStorage, toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

const PREVIEW = '/aggregation/upstream/api/v0/link/creative-market/shares/p/scene/';

/**
 * Gives the arguments of each call to the named member, in the order of the calls.
 */
const calls = (page: Page, member: string) =>
  page.evaluate(
    (name) => window.__localHost.calls.filter((call) => call.member === name).map(({ args }) => args),
    member,
  );

it('shows strangers what an advisor has posted, and leads them to him through WeChat', async () => {
  await control('user', { id: 'chen.hao' });
  const advisor = await open({ route: '/link/creative/901' });
  await advisor.getByRole('button', { name: '分享' }).tap();
  await advisor.getByRole('button', { name: '朋友圈' }).tap();
  await expect.poll(() => calls(advisor, 'shareContent')).toHaveLength(1);
  // The fourth argument is a text in JSON that holds the address. From a hash like
  // #/a?shareToken=abc, the route is /a?shareToken=abc and the token abc.
  const [[, , , payload]] = await calls(advisor, 'shareContent');
  const { hash } = new URL((JSON.parse(String(payload)) as { url: string }).url);
  const route = hash.slice(1);
  const token = route.split('=')[1];
  await advisor.close();
  // The advisor's page is closed before counting, so that what comes after this number belongs to
  // the strangers.
  const { length } = await requests();

  const client = await open({ route, host: 'wechat', prepare: refuseStorage });
  await client.getByText('陈昊').waitFor();
  await client.frameLocator('iframe').getByText('四季度资产配置手册').first().waitFor();
  const tag = client.locator('wx-open-launch-weapp').getByRole('button', { name: '前往小程序' });
  await tag.tap();
  // The button inside WeChat's own tag has to be the single one, with no second of the page's
  // beside it.
  expect(await client.getByRole('button', { name: '前往小程序' }).count()).toBe(1);
  expect(await calls(client, 'wx-open-launch-weapp')).toMatchObject([
    [{ path: `pages/route/index?shareToken=${token}` }],
  ]);
  expect(await calls(client, 'wx.updateTimelineShareData')).toEqual([
    [{ title: '四季度资产配置手册', link: client.url(), imgUrl: '' }],
  ]);

  // The address of this one holds a session, which is nobody's business here.
  const reader = await open({ route, host: 'none' });
  await reader.frameLocator('iframe').getByText('四季度资产配置手册').first().waitFor();
  await reader.getByRole('button', { name: '前往小程序' }).tap();
  await toast(reader, '请在微信中打开此链接，再前往小程序。');

  const asked = (await requests()).slice(length);
  // One preview for each of the two strangers, and no session in any of their requests.
  expect(asked.filter(({ path }) => path.startsWith(PREVIEW))).toHaveLength(2);
  expect(asked.filter(({ headers }) => headers.zoltsessionid)).toEqual([]);
});

it('tells a share that isn’t there from a link that is none', async () => {
  const page = await open({ route: '/linkShare?shareToken=unknown', host: 'none' });
  await page.getByRole('heading', { name: '分享内容暂不可用' }).waitFor();
  const { length } = await requests(PREVIEW);
  // An encoded line break and a token of 129 characters are refused by their form alone, so the
  // number of requests stays as it was.
  for (const token of ['a%0Ab', 'x'.repeat(129)]) {
    await page.evaluate((address) => (location.hash = address), `/linkShare?shareToken=${token}`);
    await page.getByRole('heading', { name: '分享链接无效' }).waitFor();
  }
  expect(await requests(PREVIEW)).toHaveLength(length);
});

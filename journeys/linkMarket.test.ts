/*
 * Takes an advisor through the activation of links, the market of creatives, his clients and his
 * shares. The first test follows the path of somebody new and watches what the lists cost in
 * frames and requests; the second starts from a failed market and ends with another user signed
 * in. Both rely on the advisor being signed in before the page opens.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const MARKET = '/aggregation/upstream/api/v0/link/creative-market/creatives';
const CATEGORIES = '/aggregation/upstream/api/v0/link/creative-market/categories';
const CARD = '/aggregation/upstream/api/v0/link/digital-human';

const cards = (page: Page) => page.locator('.creative-card:visible');
/**
 * The same address may be asked in other ways too, so only a POST counts as saving.
 */
const saved = async () => (await requests(CARD)).filter(({ method }) => method === 'POST');

beforeEach(() => control('user', { id: 'chen.hao' }));

it('activates links, and leads through the creatives', async () => {
  await control('link', { activated: false });
  // The categories fail at first, and come with the next page.
  await control('faults', [{ match: CATEGORIES, status: 500, body: {}, times: 2 }]);
  const page = await open({ route: '/link' });
  const press = (name: string) => page.getByRole('button', { name }).tap();
  await press('下一步');
  await press('下一步');
  const name = page.getByLabel('姓名或昵称');
  // The name is filled in from the account after the step opens. Typing sooner could be
  // overwritten by it.
  await expect.poll(() => name.inputValue()).toBe('陈昊');
  // Blanks alone don't count as a name.
  await name.fill('  ');
  // Right behind a step it takes no tap.
  const isNameMissed = async () => {
    // The tap is repeated with every poll until it is taken. This does no harm, since a blank name
    // saves nothing, as the check below confirms.
    await press('完成并开通');
    return page.getByText('请填写姓名或昵称。').isVisible();
  };
  await expect.poll(isNameMissed).toBe(true);
  expect(await saved()).toEqual([]);
  await name.fill('陈老师');
  await press('完成并开通');
  await page.getByText('名片已保存，即将进入 Link-拓客服务。').waitFor();
  await cards(page).first().waitFor();
  const [{ body }] = await saved();
  expect(body).toMatchObject({ displayName: '陈老师', phone: expect.stringMatching(/^1\d+$/) });
  expect(body).toMatchObject({ avatarUrl: expect.stringContaining('/avatar/image/') });

  const list = page.locator('.link-panel__list');
  let mostFrames = 0;
  await expect
    .poll(async () => {
      // Every poll scrolls 400 pixels further and notes how many frames exist, so the highest
      // number on the way counts and not just the last. Forty cards may hold no more than 12
      // frames at any of these looks.
      await list.evaluate((box) => box.scrollBy(0, 400));
      mostFrames = Math.max(mostFrames, await page.locator('iframe').count());
      return cards(page).count();
    })
    .toBe(40);
  expect(mostFrames).toBeLessThanOrEqual(12);

  // This place in the list has to be found again twice: after a visit to another category and
  // after a search.
  const place = await list.evaluate((box) => box.scrollTop);
  const category = page.getByRole('tablist', { name: '创意分类' }).getByRole('tab').nth(1);
  await category.tap();
  await expect.poll(() => cards(page).count()).toBe(8);
  // Counted once the other category has come. Going back to the first must show its 40 cards from
  // what is already loaded, so the number may not grow.
  const asked = (await requests(MARKET)).length;
  await page.getByRole('tab', { name: '今日' }).tap();
  await expect.poll(() => cards(page).count()).toBe(40);
  expect(await list.evaluate((box) => box.scrollTop)).toBe(place);
  expect(await requests(MARKET)).toHaveLength(asked);

  await press('搜索名称、主题或类型');
  await page.getByRole('searchbox').fill('黄金');
  await page.keyboard.press('Enter');
  await page.getByText('金价的三个推手').waitFor();
  await press('取消');
  await expect.poll(() => list.evaluate((box) => box.scrollTop)).toBe(place);
  await cards(page).last().tap();
  await page.waitForURL(/#\/link\/creative\/\d+\?category_type=/);
});

it('shows clients and shares to their advisor alone, and tries again what has failed', async () => {
  await control('link', { clients: 40 });
  // Without times the market keeps failing until the faults are replaced by an empty list, so the
  // message is there to be seen before the retry.
  await control('faults', [{ match: MARKET, status: 500, body: {} }]);
  const page = await open({ route: '/link', host: 'ios', query: 'pages=1' });
  await page.getByText('创意市场加载失败，请稍后重试').waitFor();
  await control('faults', []);
  await page.getByRole('button', { name: '重新加载' }).tap();
  await cards(page).first().waitFor();

  await page.getByRole('tab', { name: '客户互动' }).tap();
  await page.getByRole('tab', { name: '全部客户' }).tap();
  // Exact, because a letter would otherwise match any region whose name contains it. Chinese names
  // are grouped by the first letter of their reading, 张三 under Z, and digits under #.
  const group = (letter: string) => page.getByRole('region', { name: letter, exact: true });
  await group('Z').getByText('张三').waitFor();
  await group('#').getByText('123').waitFor();
  const index = page.getByRole('navigation', { name: '客户字母索引' });
  await index.getByRole('button', { name: 'Q' }).tap();
  const top = (name: string) =>
    group('Q')
      .getByText(name)
      .evaluate((row) => row.getBoundingClientRect().top);
  // The tap on the index must have brought the group up to the top part of the screen.
  expect(await top('戚雨')).toBeLessThan(300);

  await page.getByRole('tab', { name: '我的分享' }).tap();
  const share = '四季度资产配置手册';
  await page.getByRole('button', { name: `查看${share}的分享统计` }).tap();
  await page.getByText('浏览人数').waitFor();
  // The user changes while the figures of a share are open: the list and the figures both have to
  // go.
  await control('user', { id: 'lin.yue' });
  await page.getByText('暂无分享').waitFor();
  await page.getByText('浏览人数').waitFor({ state: 'detached' });
  await page.getByRole('tab', { name: '客户互动' }).tap();
  await page.getByText('暂无客户连结').waitFor();
  // Looked at after the empty list has appeared, since count does not wait.
  expect(await page.getByText('张三').count()).toBe(0);
});

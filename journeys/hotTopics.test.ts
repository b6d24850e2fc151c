/*
 * Follows hot topics from the list on the assets page to the page of a single topic, with those
 * who gain from it and what is written about it. Both tests let one request fail once and go on by
 * the retry that the page offers. Securities picked on the way end up as a draft in the question
 * box, which draftOf reads whichever element the box is by then.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const TOPICS = '/api/assets/qelm/hotEvent/list';
const FAILED = 'text=加载失败，请稍后重试';

/** Tags in the text turn the field into one that can show them. */
const draftOf = (page: Page) =>
  page
    .locator('#zolt-orvex-textarea')
    .evaluate((field) => (field instanceof HTMLTextAreaElement ? field.value : field.textContent));

it('brings topics page by page, and lets one use the securities that they name', async () => {
  // The fault looks into the body, so the first page of topics arrives and the second fails once.
  await control('faults', [{ match: TOPICS, containing: '"pageNo":2', status: 500, times: 1 }]);
  const page = await open({ route: '/assets', width: 360 });
  const topics = page.locator('.orvex-assets-hot-topics__topic');
  await expect.poll(() => topics.count()).toBe(10);

  const chip = page.locator('.related-chip', { hasText: '寒武纪' }).first();
  await chip.tap();
  await page.getByRole('button', { name: '加自选' }).tap();
  await page.waitForSelector('text=添加成功');
  const [{ body }] = await requests('/api/assets/custom-sector/elements/adjust');
  expect(body).toMatchObject({ addList: ['688256.SH'], source: 'assets-hot-topics' });

  await topics.last().scrollIntoViewIfNeeded();
  await page.tap(FAILED);
  // Topics come in tens: 10, then 20 after the retry, then 23, where a page of three ends the
  // list.
  await expect.poll(() => topics.count()).toBe(20);
  await topics.last().scrollIntoViewIfNeeded();
  await page.waitForSelector('text=没有更多了');
  expect(await topics.count()).toBe(23);

  await chip.tap();
  await page.getByRole('button', { name: '添加到会话' }).tap();
  await expect.poll(() => draftOf(page)).toContain('请分析');
});

it('tells what a topic is about, who gains from it, and what is written', async () => {
  await control('faults', [{ match: '/api/assets/qelm/home/hot-topic/detail', status: 500, times: 1 }]);
  const page = await open({ route: '/assets', host: 'none' });
  await page.tap('text=国产芯片设备中标增多');
  await page.waitForSelector(FAILED);
  await page.getByRole('button', { name: '重试' }).tap();
  await page.waitForSelector('h1:has-text("国产芯片设备中标增多")');

  const cards = page.locator('.beneficiary-card');
  await cards.first().waitFor();
  // The amount may come later than its card, hence the poll. The pattern takes a minus sign and
  // either unit, such as -1.2亿.
  await expect.poll(() => cards.first().innerText()).toMatch(/主力净流入\s*-?[\d.]+[万亿]/);
  const all = await cards.count();
  await page.getByRole('tab', { name: '上游' }).tap();
  expect(await cards.count()).toBeLessThan(all);

  await cards.first().getByRole('button', { name: '添加到会话' }).tap();
  await expect.poll(() => draftOf(page)).toContain('主题下的相关性和投资价值');
  // The text is only a draft so far: no question may have entered the conversation.
  expect(await page.locator('.chat-list-item-question').count()).toBe(0);
  await page.goBack();

  const researches = page.locator('.topic-research');
  // The order by date is kept for comparison. A different first entry is enough to show that the
  // other tab has sorted anew.
  const latest = await researches.allInnerTexts();
  await page.getByRole('tab', { name: '最热' }).tap();
  await expect.poll(async () => (await researches.allInnerTexts())[0]).not.toBe(latest[0]);
  await page.tap('.hot-topic-page__filters >> text=点评');
  await researches.first().locator('b').tap();
  await page.waitForSelector('h1:has-text("【点评】")');
  // After a reload the article has to be found again without the list that led to it.
  await page.reload();
  await page.waitForSelector('h1:has-text("【点评】")');
});

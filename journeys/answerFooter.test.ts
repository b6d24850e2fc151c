/*
 * Checks the buttons under a finished answer: a complaint that fails at first and is sent again,
 * and the text that a copy hands over. The complaint is judged by the two logged requests, the
 * copy by the call recorded on the page in window.__localHost.
 */
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

it('keeps a complaint that could not be sent, and sends it on the second try', async () => {
  const page = await open();
  await ask(page, '贵州茅台怎么样');
  await answered(page);
  await page.locator('[name=dislike]').tap();
  await page.getByRole('radio', { name: '数据有误' }).tap();
  await page.getByLabel('详细说明').fill('市盈率不对');

  // Fails the first sending and lets the second through, without another change in between.
  await control('faults', [{ match: '/api/feedback/submit', status: 500, times: 1 }]);
  await page.getByRole('button', { name: '提交反馈' }).tap();
  await toast(page, '反馈失败,请重试');
  expect(await page.getByLabel('详细说明').inputValue()).toBe('市盈率不对');

  await page.getByRole('button', { name: '提交反馈' }).tap();
  await toast(page, '反馈提交成功');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await page.locator('.is-active[name=dislike]').count()).toBe(1);
  const [first, second] = await requests('/api/feedback/submit');
  // The failed request was logged too, so both bodies can be compared: nothing typed or chosen may
  // get lost.
  expect(second.body).toEqual(first.body);
  expect(second.body).toMatchObject({
    rating: -1,
    feedbackType: 'inaccurate',
    feedbackDetail: '市盈率不对',
    userQuestion: '贵州茅台怎么样',
  });
});

it('copies an answer without the marks of its sources and with the reminder', async () => {
  const page = await open();
  await ask(page, '引用示例');
  await answered(page);
  await page.locator('[name=copy]').tap();
  await toast(page, '已复制');
  // Without a recorded call this becomes the string 'undefined', which fails the check of the
  // reminder below.
  const copied = await page.evaluate(() =>
    String(window.__localHost.calls.find(({ member }) => member === 'pasteboard')?.args[0]),
  );
  expect(copied).not.toMatch(/[【】]/);
  // The answer, one blank line, then the reminder as the very end.
  expect(copied).toMatch(/\S\n\n内容由AI生成，请核查重要信息$/);
});

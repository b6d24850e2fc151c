/*
 * Follows an answer back to what it rests on, and tests how far a report can reach. Sources are
 * opened from a marker in the text and from the summary below the answer; both lead to a dialog,
 * which the one locator finds each time.
 */
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';

const { open, control } = useWorld();

it('leads from a statement to the words and the table that it rests on', async () => {
  // Slow enough to look at the answer while it is being written: raw marks must not show even
  // then, and the box with sources is not there yet.
  await control('agent', { eventGapMs: 100 });
  const page = await open();
  await ask(page, '贵州茅台 引用示例');
  const answer = page.locator('.item-answer-info');
  await answer.getByText('均线与区间').waitFor();
  expect(await answer.innerText()).not.toContain('【');
  expect(await page.locator('.traceability-box').count()).toBe(0);

  await answered(page);
  const marker = page.locator('.localhost-url-box-news').first();
  await page.context().setOffline(true);
  await marker.click();
  await page.waitForSelector('text=加载失败，请重试');
  await page.context().setOffline(false);
  // The same marker has to load again after its failure.
  await marker.click();
  const sheet = page.getByRole('dialog');
  await sheet.getByText('来源摘录').waitFor();
  expect(await sheet.locator('mark').innerText()).toBe('贵州茅台上一交易日收');
  await sheet.getByLabel('关闭').click();

  await page.getByText('本次回答参考了3个资料').click();
  await page.getByRole('button', { name: '贵州茅台与同业' }).click();
  await sheet.getByText('引用表格').waitFor();
  await sheet.getByRole('button', { name: '现价' }).click();
  expect(await sheet.getByRole('row').nth(2).innerText()).toContain('山西汾酒');
});

it('shows a report whose scripts are strangers to the page', async () => {
  const page = await open();
  await ask(page, '贵州茅台 导出文件');
  await answered(page);
  await page.getByText('贵州茅台研究简报.html').first().click();
  await page.frameLocator('iframe').getByText('结论').waitFor();
  // A frame filled through srcdoc has this address, which tells it from the page.
  const report = page.frames().find((frame) => frame.url() === 'about:srcdoc')!;
  // Runs inside the report and returns the name of the error instead of throwing, so a refusal can
  // be compared like a value.
  const reach = (what: string) =>
    report.evaluate(`(() => { try { return String(${what}) } catch (error) { return error.name } })()`);
  // A frame with an opaque origin gets this error for storage as well as for the document of its
  // parent.
  expect(await reach('localStorage.length')).toBe('SecurityError');
  expect(await reach('parent.document.title')).toBe('SecurityError');
});

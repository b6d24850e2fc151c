import { expect, it } from 'vitest';
import { documentsOf } from '../local/market/securityDocuments';
import { useWorld } from './harness';

const { open } = useWorld();

const [{ id: news }] = documentsOf('600519.SH', 'News').slice(-1);

/** Every address that the host, other pages and old links use. */
const PATHS = `
  / /zoltGPT /zoltGPT/true
  /native-session-drawer /native-composer-add-page /native-creative-share-page
  /SharePreview?wxShareId=1 /ShareFile?shareId=1 /linkShare?shareToken=1 /news/original?url=https%3A%2F%2Fa.example
  /previewImg /orvxePreviewPictures /PelmoTable /PelmoCanvas/x
  /personalCenter /personalCenter/general /personalCenter/language /personalCenter/memory
  /personalCenter/notification /personalCenter/wechat-pavix /personalCenter/wechat-duzediv
  /personalCenter/authorization /personalCenter/api-key /personalCenter/invitation-code /personalCenter/feedback
  /personalCenter/about /personalCenter/legal/privacy /personalCenter/point /personalCenter/upgradePlan
  /personalCenter/subscription /personalCenter/subscription/manage /personalCenter/subscription/cancel
  /personalCenter/subscription/result /personalCenter/subscription/agreement
  /personalCenter/test /personalCenter/test/wechat-open-launch-app /personalCenter/test/skill-tag-input
  /personalCenter/test/all-tag-input /growth-plan /my /menu-edit /menu-placeholder/230 /menu-placeholder/files
  /work /work/guide /work/new/conversation /work/project/1 /work/project/1/settings /work/chat/1/2
  /work/chat/1/2/details /work/chat/1/2/agent/3/4 /native-work-drawer /experts /experts/1
  /scheduledTasks /native-tasks-drawer /contextTask/102 /notify
  /meeting /meeting/1 /meeting/search /meeting/ai/1 /native-meeting-drawer /native-meeting-sheet
  /files /native-files-drawer
  /skillSquare /skillSquare/detail /tools-market /tools-market/detail /tools-market/oauth-callback
  /agentList /agent /addAnchor /link /link/search /link/creative/1 /link/clients/1 /link/visits/1 /link/records/1
  /stockHome /watchlist-edit /assets /assets/search /assets/stock/600519.SH /assets/stock/600519.SH/news/${news}
  /assets/stock/600519.SH/read/news/${news} /assets/news/${news} /assets/bank-financial/1 /assets/hot-topic/3001
  /assets/hot-topic/3001/comment /assets/chat/market /assets/halvo-poc
`
  .trim()
  .split(/\s+/);

it.each(['zh-CN', 'en-US'] as const)('opens every path (%s)', async (lang) => {
  const failures: string[] = [];
  const page = await open({ lang });
  page.on('pageerror', ({ message }) => failures.push(`${page.url()}: ${message}`));
  for (const path of PATHS) {
    await page.evaluate(async (hash) => {
      location.hash = hash;
      for (const _frame of [1, 2]) await new Promise(requestAnimationFrame);
    }, path);
    await page.waitForFunction(() => !document.querySelector('.route-loading, .user-deactivation-loading'));
    // What offers to try again has failed; that nothing has this number is an answer.
    const unfit = page.locator(
      '.root-error, .status-panel[role=alert]:has(:text-matches("^(重试|Retry)$")), :text("页面未找到")',
    );
    if ((await unfit.count()) > 0) failures.push(`${path}: ${await unfit.first().innerText()}`);
  }
  expect(failures).toEqual([]);
  await page.evaluate(() => (location.hash = '/nothing-here'));
  await page.waitForSelector('text=页面未找到，请检查地址是否正确');
});

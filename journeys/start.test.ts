import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';

declare global {
  interface Window {
    /** How often the page has heard of a new session. */
    renewals: number;
  }
}

const { open, control, requests } = useWorld();

const stages = (page: Page) => page.evaluate(() => window.__orvexStartupStages ?? []);
const messageBox = (page: Page) => page.waitForSelector('textarea, [role=textbox]');

it('waits for the phone, then for the language, and sends the session with every request', async () => {
  const page = await open();
  await messageBox(page);
  const [first, second, third] = await stages(page);
  expect(first.stage).toBe('hostBridge.wait.start');
  expect(second).toMatchObject({ stage: 'hostBridge.wait.done', details: { ready: 'true' } });
  expect(third.stage).toBe('i18n.init.start');
  for (const { headers } of await requests('/api/v1/user')) {
    expect(headers['zolt.sessionid']).toBeTruthy();
    expect(headers.zoltsessionid).toBe(headers['zolt.sessionid']);
    expect(headers.agentsessionid).toBe(headers['zolt.sessionid']);
  }
});

it('says so when a file of the start doesn’t arrive, and starts once it does', async () => {
  const blocked = /static\/js\/async\/app\./;
  const page = await open({ prepare: (opened) => opened.route(blocked, (route) => route.abort()) });
  await page.waitForSelector('text=页面启动失败，请刷新重试');
  await page.unroute(blocked);
  await page.click('text=重新加载');
  await messageBox(page);
});

it('switches its language while it runs, unless the address fixes one', async () => {
  const saveEnglish = () => window.zlobject?.setOrvexSetting?.('i18n.locale', 'en-US');
  const placeholder = (page: Page) =>
    page.evaluate(() => document.querySelector('textarea, [role=textbox]')?.outerHTML ?? '');

  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  const free = await open({
    prepare: (page) =>
      page.route(/texts-en/, async (route) => {
        await released;
        await route.continue();
      }),
  });
  await messageBox(free);
  expect(await placeholder(free)).toMatch(/输入/);
  await free.evaluate(saveEnglish);
  await free.evaluate(() => window.dispatchEvent(new Event('orvex:settings-invalidate')));
  expect(await placeholder(free), 'until the English texts are there').toMatch(/输入/);
  release();
  await free.waitForFunction(
    () => !/[\u4e00-\u9fff]/.test(document.querySelector('textarea, [role=textbox]')?.outerHTML ?? '中'),
  );

  const fixed = await open({ lang: 'zh-CN' });
  await messageBox(fixed);
  await fixed.evaluate(() => window.dispatchEvent(new Event('orvex:settings-invalidate')));
  await fixed.waitForTimeout(200);
  expect(await placeholder(fixed)).toMatch(/输入/);
});

it('renews an expired session once for all requests that met it, and repeats them', async () => {
  await control('expire');
  const page = await open({
    prepare: (opened) =>
      opened.addInitScript(() => {
        window.renewals = 0;
        window.addEventListener('orvex:session-refreshed', () => window.renewals++);
      }),
  });
  await page.waitForFunction(() => window.renewals);
  const session = ({ headers }: { headers: Record<string, string> }) => headers.zoltsessionid;
  const [first] = await requests('/aggregation');
  const refused = (await requests('/aggregation')).filter((request) => session(request) === session(first));
  // The look at the account's deactivation only ever asks once.
  const waiting = new Set(
    refused.map(({ path }) => path).filter((path) => !path.endsWith('/deactivation/status')),
  );
  expect(waiting.size).toBeGreaterThan(1);
  const repeated = async () =>
    (await requests('/aggregation')).filter(
      (request) => session(request) !== session(first) && waiting.has(request.path),
    );
  await expect.poll(async () => (await repeated()).length).toBe(waiting.size);
  const renewals = await page.evaluate(() => [
    window.renewals,
    window.__localHost.calls.filter(({ member }) => member === 'refreshSession').length,
  ]);
  expect(renewals).toEqual([1, 1]);
});

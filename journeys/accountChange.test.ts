import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { chooseFromMenu } from './chooseFromMenu';
import { answered, ask, storeConversation } from './conversation';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const questions = (page: Page) => page.locator('.chat-list-item-question').allTextContents();
const failing = (match: string, method: string) =>
  control('faults', [{ match, method, delayMs: 1500, status: 500, body: {}, times: 1 }]);

async function openStored(page: Page): Promise<void> {
  const id = await storeConversation(page, ['我的持仓亏了三成']);
  await page.evaluate((contextId) => {
    location.hash = `#/zoltGPT/true?contextId=${contextId}&from=scheduledPush&source=S`;
  }, id);
}

/** What the first user is in the middle of. */
const stages: Record<string, (page: Page) => Promise<unknown>> = {
  'with a notification’s conversation open': async (page) => {
    await openStored(page);
    await page.waitForSelector('.chat-list-item-question');
  },
  'while a conversation loads': async (page) => {
    await control('faults', [{ match: '/api/a2a-data/tasks', method: 'GET', delayMs: 1500, times: 1 }]);
    const asked = page.waitForRequest(/a2a-data\/tasks\?/);
    await openStored(page);
    await asked;
  },
  'while a new conversation is being registered': async (page) => {
    await failing('/api/a2a-data/context', 'POST');
    await ask(page, '我的持仓亏了三成');
  },
  'with the points used up': async (page) => {
    await control('agent', { points: 0 });
    await page.fill('#zolt-orvex-textarea', '我的持仓亏了三成');
    await page.click('button[type=submit]');
    await page.waitForSelector('text=积分不足');
  },
  'with a security over the chat': async (page) => {
    await ask(page, '茅台现在怎么样');
    await answered(page);
    await page.locator('a[href^="#ner:"]').first().click();
    await page.waitForSelector('.orvex-ner-stock-detail-layer');
  },
};

it.each(Object.entries(stages))('begins afresh for another user %s', async (_name, reach) => {
  await control('agent', { eventGapMs: 2 });
  const page = await open();
  await page.waitForSelector('#zolt-orvex-textarea');
  await reach(page);
  await control('user', { id: 'chen.hao' });
  await page.waitForFunction(() => location.hash === '#/zoltGPT/true');
  await expect.poll(() => questions(page)).toEqual([]);
  await page.waitForSelector('#zolt-orvex-textarea');
  expect(await page.locator('text=积分不足').count()).toBe(0);
  expect(await page.inputValue('#zolt-orvex-textarea')).toBe('');
  // What failed for the first user would be tried again by now.
  await page.waitForTimeout(2000);
  await ask(page, '谢谢');
  await answered(page);
  expect(await questions(page)).toEqual(['谢谢']);

  const seen = await requests('/api/a2a-data/');
  const contexts = (userId: string) =>
    new Set(
      seen
        .filter(({ headers }) => headers.zoltsessionid?.startsWith(`local-${userId}-`))
        .flatMap(({ query, body }) => {
          const { contextId, mappings } = Object(body) as {
            contextId?: string;
            mappings?: { contextId: string }[];
          };
          return [query.contextId, contextId, mappings?.[0].contextId].filter(Boolean);
        }),
    );
  const former = contexts('100238');
  expect([...contexts('100417')].filter((id) => former.has(id))).toEqual([]);
});

it('closes a question that was put to the former user, as a no', async () => {
  const page = await open();
  await ask(page, '我的持仓亏了三成');
  await answered(page);
  await page.tap('[aria-label=历史对话]');
  const row = page.locator('.session-drawer__main .session-drawer__row', { hasText: '亏' }).first();
  await row.waitFor();
  await chooseFromMenu(page, row, '重命名');
  const dialog = page.locator('[role=dialog]:has(input)');
  await dialog.locator('input').fill('我的亏损');
  await control('user', { id: 'chen.hao' });
  await dialog.waitFor({ state: 'detached' });
  await page.waitForSelector('#zolt-orvex-textarea');
  expect(await requests('/chat/rename')).toEqual([]);
});

it('gives a user who has come without a word nothing of the former one’s, and keeps what he types', async () => {
  const page = await open();
  await ask(page, '我的持仓亏了三成');
  await answered(page);
  await page.fill('#zolt-orvex-textarea', '怎么补仓');
  // Some phones don't tell of another user: the tap is the first to notice.
  await page.evaluate(() => Object.assign(window, { refreshSessionCallback: undefined }));
  const tapped = page.evaluate(async () => {
    const user = () => String(window.zlobject?.shellreq?.('{"operate":"getuserinfo"}'));
    while (!user().includes('chen.hao')) await new Promise((resolve) => setTimeout(resolve));
    document.querySelector<HTMLElement>('button[type=submit]')?.click();
  });
  await control('user', { id: 'chen.hao' });
  await tapped;
  await expect.poll(() => questions(page)).toEqual([]);
  await expect.poll(() => page.inputValue('#zolt-orvex-textarea')).toBe('');
  expect(JSON.stringify(await requests())).not.toContain('怎么补仓');
  await ask(page, '谢谢');
  await answered(page);

  await control('user', { id: 'lin.yue' });
  await page.waitForFunction(() =>
    String(window.zlobject?.shellreq?.('{"operate":"getuserinfo"}')).includes('lin.yue'),
  );
  await page.tap('#zolt-orvex-textarea');
  await expect.poll(() => questions(page)).toEqual([]);
  await page.fill('#zolt-orvex-textarea', '今天的行情如何');
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await page.click('button[type=submit]');
  await expect.poll(() => questions(page)).toEqual(['今天的行情如何']);
});

it.each([
  ['the assistant', '/zoltGPT/true'],
  ['an advisor’s digital human', '/zoltGPT/true?digitalHuman=71&digitalHumanId=5001'],
  ['an expert beside a screen', '/assets/chat/market'],
  ['the expert on meetings', '/assets/chat/meeting'],
])('goes on with %s when the phone names its user only a while after the start', async (_who, route) => {
  const page = await open({
    route,
    prepare: (blank) =>
      blank.addInitScript(() => {
        let host: typeof window.zlobject;
        const shellreq = (text: string) =>
          text.includes('getuserinfo') && !('isNamed' in window) ? '{}' : host?.shellreq?.(text);
        Object.defineProperty(window, 'zlobject', {
          get: () => host && { ...host, shellreq },
          set: (real: typeof host) => {
            host = real;
          },
        });
      }),
  });
  await ask(page, '谢谢');
  await answered(page);
  await page.fill('#zolt-orvex-textarea', '今天的行情');
  await page.evaluate(() => {
    Object.assign(window, { isNamed: true });
    window.dispatchEvent(new Event('focus'));
  });
  // Whatever begins anew does so by then.
  await page.waitForTimeout(500);
  await page.click('button[type=submit]');
  await expect.poll(() => questions(page)).toEqual(['谢谢', '今天的行情']);
  await answered(page);

  // What was half written is his, too, once he has his name.
  await page.fill('#zolt-orvex-textarea', '还有明天的');
  await page.reload();
  await page.waitForSelector('#zolt-orvex-textarea');
  await page.evaluate(() => Object.assign(window, { isNamed: true }));
  await expect.poll(() => page.inputValue('#zolt-orvex-textarea')).toBe('还有明天的');
});

it('takes nothing along that the former user has put into the message box of an expert', async () => {
  const page = await open({ route: '/assets/chat/market' });
  await page.locator('#zolt-orvex-textarea').pressSequentially('/');
  await page.click('[data-testid=skill-dropdown-item]');
  await page.tap('.composer-add-trigger');
  await page.tap('[data-testid=composer-add-document]');
  const file = page.locator('.orvex-assets-chat__input-bar >> text=/\\.pdf/');
  await file.waitFor();
  await page.fill('#zolt-orvex-textarea', '我的持仓亏了三成');
  await control('user', { id: 'chen.hao' });
  await file.waitFor({ state: 'detached' });
  expect(await page.inputValue('#zolt-orvex-textarea')).toBe('');
  await ask(page, '今天的行情如何');
  await answered(page);
  const question = (await requests('/api/a2a')).find(({ body }) =>
    JSON.stringify(body).includes('message/stream'),
  );
  expect(question?.body).toMatchObject({
    params: { message: { parts: [{ text: '今天的行情如何' }, { data: { selectedSkillIds: [] } }] } },
  });
  expect(JSON.stringify(question?.body)).not.toContain('.pdf');
});

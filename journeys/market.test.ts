/*
 * Watches live prices travel from a gateway to the rows of a list, through a worker that several
 * tabs can share. The market helper both steers the gateway and returns its state, so a test can
 * compare sockets, logins and subscriptions before and after a disturbance. Prices are set there
 * and awaited on the screen. The disturbances range from dropped sockets and a missing library to
 * another user and crashed tabs.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld, type PageOptions } from './harness';
import { drawOwnScreen } from './ownScreen';

/**
 * Counts how often each quote was drawn, by the code of its share.
 */
declare global {
  interface Window {
    draws: Record<string, number>;
  }
}

interface GatewayState {
  sockets: number;
  channels: string[];
  subscriptions: number;
  logins: number;
  orders: { channel: string; ids: number[] }[];
}

const { open, control, requests } = useWorld();

/**
 * Called without controls it changes nothing and just reads the state.
 */
const market = (controls: object = {}) => control('market', controls) as Promise<GatewayState>;
const SHARE = '600519.SH';
const setPrice = (value: number) => market({ price: { code: SHARE, value } });

async function showQuotes(page: Page): Promise<Page> {
  await page.waitForSelector('.halvo-poc');
  await drawOwnScreen(page, './quoteScreen.tsx');
  return page;
}

/** A list of quotes over a market screen, whose library it uses. */
const openQuotes = async (options: PageOptions = {}) =>
  showQuotes(await open({ route: '/assets/halvo-poc', ...options }));

/**
 * A page of the same context shares its workers and storage with the first, which a context of its
 * own would not.
 */
async function openBeside(page: Page): Promise<Page> {
  const tab = await page.context().newPage();
  await tab.goto(page.url());
  return showQuotes(tab);
}

/**
 * The code contains a dot, which #600519.SH would take for the start of a class, so the id is
 * matched as an attribute. The text must be equal, not merely contain the price.
 */
const priceShows = (page: Page, price: string, timeout = 10_000) =>
  page.waitForSelector(`[id="${SHARE}"] span:text-is("${price}")`, { timeout });

it('walks from the session to a live subscription on the check page', async () => {
  const page = await open({ route: '/assets/halvo-poc' });
  await page.click('text=Start Verification');
  await page.waitForSelector('.is-good:has-text("step4: subscribe push rows=1")');
  const good = await page.locator('.is-good').allInnerTexts();
  for (const step of ['step1', 'step2', 'step3', 'step4'])
    expect(good.some((line) => line.includes(step))).toBe(true);
  expect(await page.locator('.is-bad, .is-doubtful').count()).toBe(0);
});

it('shows a price in two tabs over one socket, and comes back by itself', async () => {
  const first = await openQuotes();
  const second = await openBeside(first);
  const tabs = [first, second];
  await setPrice(1500);
  await Promise.all(tabs.map((tab) => priceShows(tab, '1500.00')));
  await setPrice(1501.5);
  // The connection stands by now, so a second has to be enough, where the first price had ten.
  await Promise.all(tabs.map((tab) => priceShows(tab, '1501.50', 1000)));
  expect(await first.getAttribute(`[id="${SHARE}"]`, 'data-flash')).toBe('up');

  const before = await market();
  expect(before.sockets).toBe(1);
  // Each tab has its own subscription, though both use one socket.
  expect(before.subscriptions).toBe(2);

  await market({ dropSockets: true });
  await setPrice(1502);
  await Promise.all(tabs.map((tab) => priceShows(tab, '1502.00', 8000)));
  const after = await market();
  // The tabs come back together: one new login and one new order, not one for each tab, and the
  // same channels as before.
  expect(after).toMatchObject({ sockets: 1, subscriptions: 2, logins: before.logins + 1 });
  expect(after.channels).toEqual(before.channels);
  expect(after.orders).toHaveLength(before.orders.length + 1);

  await market({ refuseKey: true, dropSockets: true });
  await first.reload();
  // The reload has removed the drawn list along with the page, so it is drawn again.
  await showQuotes(first);
  await setPrice(1503);
  await Promise.all(tabs.map((tab) => priceShows(tab, '1503.00')));
});

it('draws only quotes that have changed', async () => {
  // The other prices have to stand still, or their rows would be drawn for good reason.
  await market({ freeze: true });
  const page = await openQuotes();
  await setPrice(1500);
  await priceShows(page, '1500.00');
  // The end of the flash may draw the row once more, so the count waits for it.
  await page.waitForSelector('[data-flash]', { state: 'detached' });
  const before = await page.evaluate(() => ({ ...window.draws }));
  await setPrice(1501);
  await priceShows(page, '1501.00');
  // The changed share is set apart, and all others must have the counts they had before.
  const { [SHARE]: changed, ...others } = await page.evaluate(() => window.draws);
  expect(before).toMatchObject(others);
  expect(changed).toBeGreaterThan(before[SHARE]);
});

it.each([
  ['can not be shared', () => void Reflect.deleteProperty(window, 'SharedWorker')],
  [
    "are started as modules by a host's own library",
    () => {
      // Shared workers are removed first, so that the page has to fall back on a plain Worker,
      // which is then started as a module.
      Reflect.deleteProperty(window, 'SharedWorker');
      window.Worker = class extends window.Worker {
        constructor(address: string | URL) {
          super(address, { type: 'module' });
        }
      };
    },
  ],
])('follows prices where workers %s', async (_name, change) => {
  const page = await openQuotes({ prepare: (tab) => tab.addInitScript(change) });
  await setPrice(1500);
  await priceShows(page, '1500.00');
});

it('brings prices to a list that was opened while the gateway was away', async () => {
  await market({ closeBeforeLogin: 3 });
  const page = await openQuotes();
  await setPrice(1500);
  // Three connections are closed before one may log in, and the long wait leaves room for the
  // attempts between.
  await priceShows(page, '1500.00', 40_000);
});

it('opens without quotes where the library is missing', async () => {
  const page = await openQuotes({
    prepare: (tab) => tab.route('**/webdataclient/**', (request) => request.abort()),
  });
  await priceShows(page, '--');
  expect(await page.getAttribute('ul[data-status]', 'data-status')).toBe('disabled');
});

it('goes on with the key of whoever has signed in', async () => {
  const page = await openQuotes();
  await setPrice(1500);
  await priceShows(page, '1500.00');
  const { logins } = await market();
  await control('user', { id: 'chen.hao' });
  // A higher number of logins shows that the gateway was entered again after the change of user.
  // The new price is set only after that, so it can't have come over the old login.
  await expect.poll(async () => (await market()).logins, { timeout: 15_000 }).toBeGreaterThan(logins);
  const asked = await requests('/api/auth/session');
  expect(asked.at(-1)?.headers.zoltsessionid).toMatch(/^local-100417-/);
  await setPrice(1600);
  await priceShows(page, '1600.00', 30_000);
});

it('goes on in the other tabs when one crashes, also the one that had started the worker', async () => {
  const first = await openQuotes({ mayThrow: true });
  const second = await openBeside(first);
  const third = await openBeside(first);
  await setPrice(1500);
  await Promise.all([first, second, third].map((tab) => priceShows(tab, '1500.00')));
  // A crashing page never finishes loading. The step is therefore not awaited, and its failure is
  // swallowed.
  const crash = (tab: Page) => void tab.goto('chrome://crash').catch(() => {});

  crash(third);
  // The gateway has to notice the first loss before the next crash, so that the two are told
  // apart.
  await expect.poll(async () => (await market()).subscriptions).toBe(2);
  crash(first);
  await setPrice(1501);
  // The tab that opened first is gone, and the remaining one may need a while to get its prices
  // again, hence the full minute.
  await priceShows(second, '1501.00', 60_000);
  await expect.poll(async () => (await market()).subscriptions).toBe(1);
});

import { chromium, type Browser, type BrowserContext, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest';
import { reachFrame } from '../local/host/frames';
import { startLocalWorld } from '../local/server';
import { readPhone } from '../local/world';
import { findChromium } from '../tools/chromium.mjs';

const BASE = '/Zolt.A2A.OrvexChat.App/';

export interface PageOptions {
  /** A page of ours beside the application, or one of the world's own. */
  file?: string;
  /** Route behind the "#", with its query. */
  route?: string;
  host?: 'android' | 'ios' | 'harmony' | 'wechat' | 'none';
  lang?: 'zh-CN' | 'en-US';
  /** Further choices of the stand-in host, such as `hostVersion=` or `speech=1`. */
  query?: string;
  width?: number;
  /** The phone shows a title bar of its own above the page. */
  hasTitleBar?: boolean;
  /** The test provokes an error that nobody catches. */
  mayThrow?: boolean;
  /** Runs before the page is opened, to route requests or add scripts. */
  prepare?: (page: Page) => Promise<unknown>;
}

interface SeenRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  body: unknown;
}

/**
 * The outside world and a browser for one file of journeys. Each test starts from the seeded state in a fresh
 * browser profile and fails when the page threw an error that it didn't expect. `dist` is the build to try.
 */
export function useWorld({ dist = process.env.DIST ?? 'dist' } = {}) {
  let server: Awaited<ReturnType<typeof startLocalWorld>>;
  let browser: Browser;
  let contexts: BrowserContext[] = [];
  let errors: string[] = [];

  beforeAll(async () => {
    server = await startLocalWorld({ port: 0, dist });
    // Its microphone hears a tone; pages get it with the permission.
    const args = ['--use-fake-device-for-media-stream'];
    browser = await chromium.launch({ executablePath: findChromium(), args });
  });
  afterAll(async () => {
    await browser?.close();
    await server?.close();
  });
  beforeEach(() => control('reset'));
  afterEach(async () => {
    await Promise.all(
      contexts.map(async (context) => {
        // What a journey has routed may still be on its way.
        for (const page of context.pages()) await page.unrouteAll({ behavior: 'ignoreErrors' });
        await context.close();
      }),
    );
    const thrown = errors;
    contexts = [];
    errors = [];
    if (thrown.length) throw new Error(`The page threw:\n${thrown.join('\n')}`);
  });

  /** POST /local/<name>: faults, user, expire and what the services add. */
  async function control(name: string, body: unknown = {}): Promise<unknown> {
    const response = await fetch(`http://localhost:${server.port}/local/${name}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`/local/${name} answered ${response.status}: ${await response.text()}`);
    const text = await response.text();
    return text ? JSON.parse(text) : undefined;
  }

  /** What the services received since the test began, in order. */
  async function requests(match = ''): Promise<SeenRequest[]> {
    const response = await fetch(
      `http://localhost:${server.port}/local/requests?match=${encodeURIComponent(match)}`,
    );
    return (await response.json()) as SeenRequest[];
  }

  async function open(options: PageOptions = {}): Promise<Page> {
    const { file = '', route = '', host, lang, query, width = 390, hasTitleBar, prepare, mayThrow } = options;
    const context = await browser.newContext({
      viewport: { width, height: 844 },
      deviceScaleFactor: 2,
      isMobile: true,
      hasTouch: true,
      serviceWorkers: 'block',
    });
    contexts.push(context);
    const page = await context.newPage();
    if (!mayThrow) page.on('pageerror', (error) => errors.push(error.stack ?? String(error)));
    if (query?.includes('frames=1')) await page.addInitScript(reachFrame, readPhone().sessionId);
    await prepare?.(page);
    const choices = [host && `host=${host}`, lang && `lang=${lang}`, query].filter(Boolean).join('&');
    const origin = `http://${hasTitleBar ? '127.0.0.1' : 'localhost'}:${server.port}`;
    const address = new URL(file, origin + BASE).href;
    await page.goto(`${address}${choices && `?${choices}`}${route && `#${route}`}`);
    return page;
  }

  return { open, control, requests, address: () => `http://localhost:${server.port}${BASE}` };
}

/** For readers who have told their browser to keep nothing. */
export const refuseStorage = (page: Page): Promise<unknown> =>
  page.addInitScript(() => {
    const get = () => {
      throw new DOMException('denied', 'SecurityError');
    };
    for (const name of ['localStorage', 'sessionStorage', 'indexedDB'])
      Object.defineProperty(window, name, { get });
  });

/**
 * Waits for a few words over the page. They stand there twice: screen readers have them from elsewhere. The same words from
 * a moment ago may still be fading.
 */
export const toast = (page: Pick<Page, 'locator'>, text: string): Promise<void> =>
  page.locator('.adm-toast-main', { hasText: text }).last().waitFor();

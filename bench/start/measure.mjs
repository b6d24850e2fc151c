#!/usr/bin/env node
// How heavy is a chat front end, and how quick to start?
//
//   node measure.mjs NAME URL SELECTOR [NAME URL SELECTOR ...] [options]
//   node measure.mjs --targets targets.json [options]      [{ "name", "url", "selector" }, ...]
//
// SELECTOR is the message box. Several targets are measured in turn, run by run (interleaved).
//   --runs 5          measured runs of each target (one more, unrecorded, warms the server up)
//   --net none,4g     networks to measure: none, or 4g (9 Mbit/s down, 1.5 up, 60 ms)
//   --cpu 4           CPU slow-down
//   --out FILE        all runs and medians as JSON
//   --shots DIR       a screenshot of each target, taken in the warm-up
//   --chromium PATH   default CHROMIUM_PATH, else chromium on PATH
//   --init FILE       a script to run in the page before its own (to set a token, say); a target may name its own "init"
//   --any-host        let the page reach other hosts (otherwise loopback only)
// Every run has its own browser (cold cache), a 390 × 844 phone viewport at scale 3, and no service worker.
// The message box counts as ready once it is visible, uncovered, enabled, and has the application's own
// handlers on it (server-rendered HTML alone is not enough); each run then types in it to make sure.
// "On screen" is the earlier moment at which it is painted and uncovered, live or not.
import { createHash, X509Certificate } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync, mkdirSync } from 'node:fs';
import { loadavg } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium } from 'playwright-core';
import { findChromium } from '../../tools/chromium.mjs';

const browserPath = findChromium();

const networks = {
  none: { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: -1 },
  '4g': { offline: false, latency: 60, downloadThroughput: 9e6 / 8, uploadThroughput: 1.5e6 / 8 },
};
const sleep = (ms) => new Promise((done) => setTimeout(done, ms));

// Runs in the page before its own scripts.
function watch(selector) {
  if (window !== window.top) return;
  const seen = (window.__measure = { box: null, ready: null, fcp: null, lcp: null });
  const typing = new Set(['input', 'beforeinput', 'keydown', 'keypress', 'keyup', 'change']);
  const heard = new WeakSet();
  const add = EventTarget.prototype.addEventListener;
  EventTarget.prototype.addEventListener = function (type, ...rest) {
    if (typing.has(type) && this instanceof Element) heard.add(this);
    return add.call(this, type, ...rest);
  };
  const handled = (box) =>
    heard.has(box) ||
    Object.keys(box).some((key) => key.startsWith('__reactProps$')) ||
    '__vnode' in box ||
    '_vei' in box;
  const timer = setInterval(() => {
    const box = document.querySelector(selector);
    if (!box || box.disabled || box.readOnly || (seen.box && !handled(box))) return;
    const { left, top, width, height } = box.getBoundingClientRect();
    if (!width || !height || !box.checkVisibility({ visibilityProperty: true })) return;
    const front = document.elementFromPoint(left + width / 2, top + height / 2);
    if (!front || !(box.contains(front) || front.contains(box))) return;
    seen.box ??= performance.now();
    if (!handled(box)) return;
    seen.ready = performance.now();
    clearInterval(timer);
  }, 10);
  new PerformanceObserver((list) => {
    for (const entry of list.getEntries())
      if (entry.name === 'first-contentful-paint') seen.fcp = entry.startTime;
  }).observe({ type: 'paint', buffered: true });
  new PerformanceObserver((list) => {
    for (const entry of list.getEntries()) seen.lcp = entry.startTime;
  }).observe({ type: 'largest-contentful-paint', buffered: true });
}

const kindOf = (mimeType = '', url = '', type = '') =>
  /javascript/.test(mimeType)
    ? 'js'
    : /text\/css/.test(mimeType)
      ? 'css'
      : /font/.test(mimeType) || type === 'Font' || /\.(woff2?|ttf|otf)(\?|$)/.test(url)
        ? 'font'
        : type === 'Document'
          ? 'html'
          : 'other';

async function measureOnce({ url, selector, init }, options = {}) {
  const { net = 'none', cpu = 4, shot, executablePath = browserPath, anyHost = false } = options;
  const args = ['--disable-dev-shm-usage'];
  if (!anyHost) args.push('--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1, EXCLUDE localhost');
  const cert = '.cache/bench/tls/cert.pem';
  if (existsSync(cert)) {
    const key = new X509Certificate(readFileSync(cert)).publicKey.export({ type: 'spki', format: 'der' });
    args.push(`--ignore-certificate-errors-spki-list=${createHash('sha256').update(key).digest('base64')}`);
  }
  const browser = await chromium.launch({ executablePath, args });
  try {
    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 3,
      isMobile: true,
      hasTouch: true,
      locale: 'en-US',
      serviceWorkers: 'block',
      userAgent:
        'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/130.0.0.0 Mobile Safari/537.36',
    });
    const page = await context.newPage();
    const errors = [];
    page.on('pageerror', (error) => errors.push(String(error).slice(0, 200)));
    await page.addInitScript(watch, selector);
    if (init ?? options.init) await page.addInitScript({ path: init ?? options.init });
    const cdp = await context.newCDPSession(page);
    const requests = new Map();
    let clock; // wall time minus the browser's monotonic time, in seconds
    let lastTraffic = 0;
    cdp.on('Network.requestWillBeSent', (event) => {
      if (/^(data|blob):/.test(event.request.url)) return;
      clock ??= event.wallTime - event.timestamp;
      requests.set(event.requestId, {
        url: event.request.url,
        type: event.type,
        parts: [],
        open: true,
        total: 0,
      });
      lastTraffic = Date.now();
    });
    cdp.on('Network.responseReceived', (event) => {
      const request = requests.get(event.requestId);
      if (request)
        Object.assign(request, {
          type: event.type,
          mimeType: event.response.mimeType,
          status: event.response.status,
          encoding: event.response.headers['content-encoding'],
        });
    });
    cdp.on('Network.dataReceived', (event) =>
      requests.get(event.requestId)?.parts.push([event.timestamp, event.encodedDataLength]),
    );
    const ended = (event) => {
      const request = requests.get(event.requestId);
      if (!request) return;
      Object.assign(request, { open: false, end: event.timestamp, total: event.encodedDataLength ?? 0 });
      lastTraffic = Date.now();
    };
    cdp.on('Network.loadingFinished', ended);
    cdp.on('Network.loadingFailed', ended);
    await cdp.send('Network.enable');
    await cdp.send('Performance.enable');
    await cdp.send('Network.emulateNetworkConditions', networks[net]);
    await cdp.send('Emulation.setCPUThrottlingRate', { rate: cpu });
    await sleep(300);

    const load = loadavg()[0];
    await page.goto(url, { waitUntil: 'commit', timeout: 60_000 });
    const metric = async () =>
      Object.fromEntries(
        (await cdp.send('Performance.getMetrics')).metrics.map(({ name, value }) => [name, value]),
      );

    // Idle: the box is ready and, for 2 s, no request moved and the main thread was under 5 % busy.
    const began = Date.now();
    let mark = { at: Date.now(), metrics: await metric() };
    let idle = false;
    while (Date.now() - began < 60_000) {
      await sleep(250);
      const metrics = await metric();
      const open = [...requests.values()].some(
        (request) => request.open && request.type !== 'EventSource' && request.type !== 'WebSocket',
      );
      if (open || lastTraffic > mark.at || metrics.TaskDuration - mark.metrics.TaskDuration > 0.1)
        mark = { at: Date.now(), metrics };
      else if (Date.now() - mark.at >= 2000 && (await page.evaluate('window.__measure.ready'))) {
        idle = true;
        break;
      }
    }
    const seen = await page.evaluate('({ ...window.__measure, origin: performance.timeOrigin })');
    await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    await cdp.send('HeapProfiler.enable');
    await cdp.send('HeapProfiler.collectGarbage');
    await cdp.send('HeapProfiler.collectGarbage');
    const heap = (await cdp.send('Runtime.getHeapUsage')).usedSize;

    const readyAt = seen.ready === null ? Infinity : (seen.origin + seen.ready) / 1000 - clock;
    const bytes = { js: 0, css: 0, font: 0, html: 0, other: 0 };
    const whole = { js: 0, css: 0, font: 0, html: 0, other: 0 };
    for (const request of requests.values()) {
      const kind = kindOf(request.mimeType, request.url, request.type);
      const got = request.parts.reduce((sum, [, size]) => sum + size, 0);
      whole[kind] += request.total || got;
      bytes[kind] +=
        request.end <= readyAt
          ? request.total
          : request.parts.reduce((sum, [at, size]) => sum + (at <= readyAt ? size : 0), 0);
    }
    if (shot) await page.screenshot({ path: shot });
    let typed = false;
    try {
      await page.locator(selector).first().click({ timeout: 5000 });
      await page.keyboard.type('hello');
      await sleep(200);
      typed = await page.evaluate((wanted) => {
        const box = document.querySelector(wanted);
        return (box.value ?? box.textContent).includes('hello');
      }, selector);
    } catch (error) {
      errors.push(String(error).slice(0, 200));
    }
    return {
      bytes: bytes.js + bytes.css + bytes.font,
      js: bytes.js,
      css: bytes.css,
      font: bytes.font,
      bytesAll: whole.js + whole.css + whole.font,
      html: whole.html,
      other: whole.other,
      fcp: seen.fcp,
      box: Math.max(seen.box, seen.fcp),
      ready: seen.ready,
      lcp: seen.lcp,
      mainThread: mark.metrics.TaskDuration * 1000,
      script: mark.metrics.ScriptDuration * 1000,
      requests: requests.size,
      heap,
      idle,
      typed,
      load,
      errors,
      detail: [...requests.values()].map(({ url, status, total, encoding, mimeType }) => [
        status,
        total,
        encoding ?? '',
        mimeType ?? '',
        url,
      ]),
    };
  } finally {
    await browser.close();
  }
}

const median = (values) => {
  const sorted = [...values].sort((a, b) => a - b);
  const middle = sorted.length >> 1;
  return sorted.length % 2 ? sorted[middle] : (sorted[middle - 1] + sorted[middle]) / 2;
};
const columns = [
  ['JS+CSS+fonts to ready, kB', 'bytes', 1000, 1],
  ['first paint, ms', 'fcp', 1, 0],
  ['box on screen, ms', 'box', 1, 0],
  ['box ready, ms', 'ready', 1, 0],
  ['main thread, ms', 'mainThread', 1, 0],
  ['requests', 'requests', 1, 0],
  ['heap, MB', 'heap', 1e6, 1],
];

async function main() {
  const { values, positionals } = parseArgs({
    allowPositionals: true,
    options: {
      runs: { type: 'string', default: '5' },
      net: { type: 'string', default: 'none,4g' },
      cpu: { type: 'string', default: '4' },
      out: { type: 'string' },
      shots: { type: 'string' },
      targets: { type: 'string' },
      init: { type: 'string' },
      chromium: { type: 'string', default: browserPath },
      'any-host': { type: 'boolean', default: false },
    },
  });
  const targets = values.targets ? JSON.parse(readFileSync(values.targets, 'utf8')) : [];
  for (let i = 0; i + 2 < positionals.length; i += 3) {
    const [name, url, selector] = positionals.slice(i, i + 3);
    targets.push({ name, url, selector });
  }
  if (!targets.length || positionals.length % 3) {
    console.error(
      'usage: node measure.mjs NAME URL SELECTOR [NAME URL SELECTOR ...] [--runs 5] [--net none,4g] [--cpu 4] [--out FILE] [--shots DIR]',
    );
    process.exit(2);
  }
  const nets = values.net.split(',');
  for (const net of nets) if (!networks[net]) throw new Error(`unknown network ${net}`);
  const common = {
    cpu: Number(values.cpu),
    executablePath: values.chromium,
    anyHost: values['any-host'],
    init: values.init,
  };
  if (values.shots) mkdirSync(values.shots, { recursive: true });
  const results = [];
  for (let run = 0; run <= Number(values.runs); run++) {
    for (const net of run ? nets : nets.slice(0, 1)) {
      for (const target of targets) {
        const shot =
          !run && values.shots ? join(values.shots, `${target.name.replace(/\W+/g, '-')}.png`) : undefined;
        const result = await measureOnce(target, { ...common, net, shot });
        const { detail, ...brief } = result;
        console.error(
          run || 'warm-up',
          net,
          target.name,
          `ready ${Math.round(result.ready)} ms, idle ${result.idle}, typed ${result.typed}, load ${result.load.toFixed(1)}`,
          result.errors.join(' | '),
        );
        if (run)
          results.push({ name: target.name, net, run, ...brief, detail: run === 1 ? detail : undefined });
      }
    }
  }
  const summary = [];
  for (const net of nets) {
    console.log(
      `\n${net === 'none' ? 'No network throttling' : '9 Mbit/s, 60 ms'}, CPU ${values.cpu}× slower, median (min–max) of ${values.runs}\n`,
    );
    console.log(
      `| | ${columns.map(([title]) => title).join(' | ')} |\n|---|${columns.map(() => '---:').join('|')}|`,
    );
    for (const { name } of targets) {
      const runs = results.filter((result) => result.name === name && result.net === net);
      const cells = columns.map(([, key, unit, digits]) => {
        const figures = runs.map((result) => result[key] / unit);
        const [low, mid, high] = [Math.min(...figures), median(figures), Math.max(...figures)].map((figure) =>
          figure.toFixed(digits),
        );
        return low === high ? mid : `${mid} (${low}–${high})`;
      });
      summary.push({
        name,
        net,
        ...Object.fromEntries(
          Object.keys(runs[0])
            .filter((key) => typeof runs[0][key] === 'number' && key !== 'run')
            .map((key) => [key, median(runs.map((result) => result[key]))]),
        ),
      });
      console.log(`| ${name} | ${cells.join(' | ')} |`);
    }
  }
  if (values.out)
    writeFileSync(values.out, JSON.stringify({ date: new Date().toISOString(), summary, results }, null, 1));
}

await main();

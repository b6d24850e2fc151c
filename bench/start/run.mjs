// npm run bench:start: how much arrives until the message box takes text, and how long that takes, beside a page
// that holds nothing but the frame libraries. Compare ratios within one run; the machine is never quiet.
import { spawn, spawnSync } from 'node:child_process';
import { mkdirSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { ensureChromium } from '../../tools/chromium.mjs';
import { ensureInstalled, fail, run } from '../../tools/setup.mjs';

const MOST_BYTES = 270_000;
const MOST_TIMES_FLOOR = 1.6;
const cache = '.cache/bench';
const ports = { local: 5690, floor: 5691, app: 5692 };

ensureInstalled();
process.env.CHROMIUM_PATH = ensureChromium();
run('node_modules/@rsbuild/core/bin/rsbuild.js', ['build']);
run('node_modules/@rsbuild/core/bin/rsbuild.js', [
  'build',
  '--config',
  'bench/start/floor/rsbuild.config.ts',
]);

mkdirSync(`${cache}/tls`, { recursive: true });
if (!existsSync(`${cache}/tls/cert.pem`)) {
  const names = ['-subj', '/CN=localhost', '-addext', 'subjectAltName=IP:127.0.0.1'];
  const files = ['-keyout', `${cache}/tls/key.pem`, '-out', `${cache}/tls/cert.pem`];
  const { status } = spawnSync('openssl', [
    'req',
    '-x509',
    '-newkey',
    'rsa:2048',
    '-nodes',
    '-days',
    '30',
    ...names,
    ...files,
  ]);
  if (status !== 0) fail('The measurement needs openssl for its certificate.');
}

const running = [];
function start(args, env = {}) {
  const child = spawn(process.execPath, args, {
    stdio: ['ignore', 'pipe', 'inherit'],
    env: { ...process.env, ...env },
  });
  running.push(child);
  return new Promise((resolve) => child.stdout.once('data', resolve));
}

/** The stand-in phone puts its script into every page of ours: the other page bears the same. */
async function givePhoneToFloor() {
  const page = await (await fetch(`http://127.0.0.1:${ports.local}/Zolt.A2A.OrvexChat.App/`)).text();
  const phone = /<script>window\.__localPhone=.*?<\/script>/s.exec(page)?.[0];
  if (!phone) throw new Error('The page came without the stand-in phone.');
  const floor = `${cache}/floor/index.html`;
  writeFileSync(
    floor,
    readFileSync(floor, 'utf8').replace('<head>', () => `<head>${phone}`),
  );
}

try {
  // prettier-ignore
  await start(['--import', 'tsx', 'local/main.ts'], { PORT: String(ports.local) });
  await givePhoneToFloor();
  // prettier-ignore
  await start([
    'bench/start/serve.mjs',
    String(ports.floor), `${cache}/floor`,
    String(ports.app), `http://127.0.0.1:${ports.local}`,
  ]);
  // prettier-ignore
  run('bench/start/measure.mjs', [
    'floor', `https://127.0.0.1:${ports.floor}/`, 'textarea',
    'Orvex', `https://127.0.0.1:${ports.app}/Zolt.A2A.OrvexChat.App/`, '[role=textbox], textarea',
    '--out', `${cache}/start.json`, '--shots', cache, '--net', '4g', ...process.argv.slice(2),
  ]);
} finally {
  for (const child of running) child.kill();
}

const { summary } = JSON.parse(readFileSync(`${cache}/start.json`, 'utf8'));
const [floor, app] = ['floor', 'Orvex'].map((name) => summary.find((row) => row.name === name));
const times = app.ready / floor.ready;
console.log(`
Until the message box takes text: ${Math.round(app.bytes / 1000)} kB (limit ${MOST_BYTES / 1000}), \
${times.toFixed(2)}× the time of the frame libraries alone (limit ${MOST_TIMES_FLOOR}).`);
if (app.bytes > MOST_BYTES || times > MOST_TIMES_FLOOR) process.exitCode = 1;

// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

beforeEach(() => vi.resetModules());
afterEach(() => vi.unstubAllGlobals());

it.each([
  ['a whole file', { version: ' 3.0.1 ', buildTime: '2026-08-13T14:31:00' }, '3.0.1', 'Build 08-13 14:31'],
  ['a file that says nothing', {}, '2.1.44', 'Build -'],
  ['an empty version', { version: ' ', buildTime: 'soon' }, '--', 'Build -'],
  ['no file', null, '2.1.44', 'Build -'],
])('tells the build from %s, read once', async (_name, file, version, label) => {
  const fetchFile = vi.fn(async () => new Response(JSON.stringify(file), { status: file ? 200 : 404 }));
  vi.stubGlobal('fetch', fetchFile);
  const { getAppVersion, getBuildLabel } = await import('./appVersion');
  expect([await getAppVersion(), await getBuildLabel()]).toEqual([version, label]);
  expect(fetchFile).toHaveBeenCalledTimes(1);
});

// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { safeOpen } from './safeOpen';

afterEach(() => {
  vi.restoreAllMocks();
  delete window.zlobject;
});

it.each([
  ['https://example.com/a', 'https://example.com/a', 'https://example.com/a'],
  ['/a', `${window.location.origin}/a`, `${window.location.origin}/a`],
  ['!PAGE(Kv9,600000.SH)', '!PAGE(Kv9,600000.SH)', ''],
  ['javascript:alert(1)', '', ''],
  ['file:///etc/passwd', '', ''],
  ['https://user:word@example.com/', '', ''],
  ['', '', ''],
])('opens %s', (address, inHost, inBrowser) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  expect(safeOpen(address)).toBe(!!inBrowser);
  expect(open.mock.calls.map(([url]) => url).join()).toBe(inBrowser);

  const shellreq = vi.fn();
  window.zlobject = { shellreq };
  expect(safeOpen(address)).toBe(!!inHost);
  const commands = shellreq.mock.calls.map(([command]) => JSON.parse(command).data?.url).filter(Boolean);
  expect(commands.join()).toBe(inHost);
});

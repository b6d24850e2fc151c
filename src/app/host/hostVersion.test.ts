// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { compareVersions, detectHostPlatform, supportsRouteHeader } from './hostVersion';

afterEach(() => {
  delete window.zlobject;
  vi.restoreAllMocks();
});

it.each([
  ['26.6.3', '26.6.3.0', 0],
  ['26.7', '26.6.9', 1],
  ['v26_7-1', '26.7.1', 0],
  ['', '0', 0],
  ['26.9.9', '26.10.0', -1],
])('%s against %s', (a, b, result) => {
  expect(compareVersions(a, b)).toBe(result);
});

it.each([
  ['ios', 'iPhone; like Mac OS X', '', '26.6.3', false],
  ['ios', 'iPhone; like Mac OS X', '', '26.6.4', true],
  ['android', 'Linux; Android 14', 'Android', '26.7.4', false],
  ['android', 'Linux; Android 14', 'Android', '26.7.5', true],
  ['harmony', 'Phone; OpenHarmony', 'HarmonyOS', '26.7.1', false],
  ['harmony', 'Phone; OpenHarmony', 'HarmonyOS', '26.7.2', true],
  ['unknown', 'Windows NT 10.0', '', '99.0.0', false],
  ['android', 'Linux; Android 14', '', '', false],
])(
  '%s (%s, "%s") of version "%s" leaves the title bar to the page: %s',
  (platform, agent, os, version, leaves) => {
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent);
    window.zlobject = {
      getDeviceInfo: () => JSON.stringify({ os }),
      shellreq: () => JSON.stringify({ version }),
    };
    expect(detectHostPlatform()).toBe(platform);
    expect(supportsRouteHeader()).toBe(leaves);
  },
);

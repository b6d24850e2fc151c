// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { getAppConfig } from '../appConfig';
import { openNoticeDetail, openResearchReport, openUrlInHost } from './openInHost';
import { userAgentFlags } from '../userAgent';

let sent: { operate: string; data: Record<string, unknown> }[] = [];
const startHost = (version: string) => {
  const shellreq = (command: string) => {
    const parsed = JSON.parse(command);
    if (parsed.operate === 'getuserinfo') return JSON.stringify({ version, loginname: 'me' });
    return void sent.push(parsed);
  };
  window.zlobject = { shellreq, getskin: () => 'black' };
};

afterEach(() => {
  delete window.zlobject;
  sent = [];
  userAgentFlags.ios = false;
  vi.restoreAllMocks();
});

it.each([
  ['22.9.0.1', undefined, { iswkwebview: 0, backgroundcolor: '#000000' }],
  ['22.8.9', { hassafebottom: true }, { iswkwebview: 1, backgroundcolor: '#24282d', hassafebottom: true }],
])('host %s opens an address with %j', (version, options, data) => {
  startHost(version);
  openUrlInHost('https://a.example', options);
  expect(sent).toEqual([
    { operate: 'openurl', data: expect.objectContaining({ url: 'https://a.example', ...data }) },
  ]);
});

it('opens web addresses only where there is no host', () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  openUrlInHost('javascript:alert(1)');
  openUrlInHost('https://a.example/', { target: 'mine' });
  openResearchReport('1', 'title');
  expect(open.mock.calls).toEqual([['https://a.example/', 'mine', 'noopener']]);
});

it.each([
  [true, '23.6.0', 'opennotice'],
  [true, '23.5.9', 'openurl'],
  [false, '26.9.2', 'openurl'],
])('announcement, iOS %s, host %s: %s', (ios, version, operate) => {
  startHost(version);
  userAgentFlags.ios = ios;
  openNoticeDetail({ id: '7', title: 't', publishdate: 'd', zoltcode: 'c' });
  expect(sent.map((command) => command.operate)).toEqual([operate]);
});

it('describes the host to the store', () => {
  startHost('26.9.2.4');
  expect(getAppConfig()).toMatchObject({ version: '26.9.2', zoltAccount: 'me', lang: 'CHS' });
  delete window.zlobject;
  expect(getAppConfig()).toMatchObject({ version: '23.4.6', zoltAccount: '' });
});

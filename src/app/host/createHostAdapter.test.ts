// @vitest-environment jsdom
import { afterEach, describe, expect, it, vi } from 'vitest';
import { createHostAdapter } from './createHostAdapter';
import type { ManagedDocument, ZlObject } from './zlobject';

/**
 * The host must be on the window before the adapter is made, because `createHostAdapter` calls
 * `detectHost` at once. Leaving out the second argument also clears a managed document from an
 * earlier call.
 */
const withHost = (host: ZlObject, managedDocument?: ManagedDocument) => {
  window.zlobject = host;
  window.__orvexManagedDocument = managedDocument;
  return createHostAdapter();
};

// Host, storage and address are shared by the tests of this file. An address left at
// `target=_blank`, for one, would put marks on the commands of later tests.
afterEach(() => {
  delete window.zlobject;
  delete window.__orvexManagedDocument;
  localStorage.clear();
  window.history.replaceState(null, '', '/');
  vi.restoreAllMocks();
});

// The host object decides whether this is the app; the user agent only tells which one. The last
// row has a full version in its agent and still counts as a browser, while the shortened
// `zstock_26_9` leaves the version empty but not the name.
it.each([
  ['Mobile zstock_S12_26_9_2 x', true, 'qarnapp', 'zstock_S12_26_9_2'],
  ['Mobile ZSTOCK_A1_26_9_2_7 x', true, 'orvexapp', 'ZSTOCK_A1_26_9_2_7'],
  ['Mobile zstock_26_9', true, 'orvexapp', ''],
  ['Mobile zstock_S12_26_9_2', false, 'browser', ''],
])('"%s", host object %s: %s', (agent, isPresent, name, version) => {
  // `userAgent` has a getter and no setter, so the getter is replaced; `restoreAllMocks` brings it
  // back.
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent);
  if (isPresent) window.zlobject = {};
  const host = createHostAdapter();
  expect([host.isHostApp(), host.getHostName(), host.getHostVersion()]).toEqual([isPresent, name, version]);
  expect(host.hasCapability('share.link')).toBe(isPresent);
});

it('gives absent values in a plain browser and keeps storage there', () => {
  const host = createHostAdapter();
  host.setStoredItem('space', 'key', 'value');
  // In the browser's storage the space and the key are joined by a colon.
  expect(localStorage.getItem('space:key')).toBe('value');
  expect(host.getStoredItem('space', 'key')).toBe('value');
  host.removeStoredItem('space', 'key');
  expect(host.getStoredItem('space', 'key')).toBeNull();
  expect(host.getBridgeUserInfo()).toBeNull();
  expect(host.getSessionId()).toBe('');
  expect(host.refreshSession()).toBe(false);
  expect(host.executeCommand({ operate: 'pagejump' })).toBe(false);
  // Unlike the other yes-or-no answers here, this one is true without a host.
  expect(host.getRecordAuth()).toBe(true);
  expect(host.getDeviceInfo()).toEqual({});
  expect(host.tabs.setTabBarVisible(true)).toBe(false);
  expect(host.getTheme()).toBe('unknown');
});

// The members exist here, so each call reaches the host and fails there. The stored value still
// comes back, which means that it was kept outside the host.
it('survives a host whose every member throws', () => {
  const fail = () => {
    throw new Error('bridge gone');
  };
  const host = withHost({
    shellreq: fail,
    getData: fail,
    saveData: fail,
    getDeviceInfo: fail,
    getskin: fail,
  });
  host.setStoredItem('space', 'key', 'value');
  expect(host.getStoredItem('space', 'key')).toBe('value');
  expect(host.getBridgeUserInfo()).toBeNull();
  expect(host.executeCommand('{}')).toBe(false);
  expect(host.getDeviceInfo()).toEqual({});
  expect(host.getTheme()).toBe('unknown');
});

describe('commands', () => {
  const jump = { operate: 'pagejump', data: { functionid: '1' } };
  // With `target=_blank` in the address, before or behind the hash, `pagejump` and `openurl` get
  // `ismodaltype` in their data, and `openurl` gets `isorvexcontroller` too. `useraction` goes out
  // unmarked, and a command without data isn't given any.
  it.each([
    ['/?target=_blank', jump, { ...jump, data: { functionid: '1', ismodaltype: '1' } }],
    ['/?target=_blank', JSON.stringify(jump), { ...jump, data: { functionid: '1', ismodaltype: '1' } }],
    [
      '/#/x?target=_blank',
      { operate: 'openurl', data: { url: 'u' } },
      { operate: 'openurl', data: { url: 'u', ismodaltype: '1', isorvexcontroller: '1' } },
    ],
    ['/?target=_blank', { operate: 'useraction', data: {} }, { operate: 'useraction', data: {} }],
    ['/?target=_blank', { operate: 'pagejump' }, { operate: 'pagejump' }],
    ['/', jump, jump],
  ])('on %s %j goes out as %j', (address, command, sent) => {
    window.history.replaceState(null, '', address);
    const shellreq = vi.fn<(command: string) => void>();
    expect(withHost({ shellreq }).executeCommand(command)).toBe(true);
    // Compared after parsing, so the order of the keys in the sent text doesn't matter.
    expect(JSON.parse(shellreq.mock.calls[0][0])).toEqual(sent);
  });

  it('leaves a text that is no JSON alone', () => {
    const shellreq = vi.fn();
    withHost({ shellreq }).executeCommand('refresh');
    expect(shellreq).toHaveBeenCalledWith('refresh');
  });

  // Code that calls `shellreq` itself bypasses `executeCommand`, so the marks have to be added in
  // the host's own member. The wrapper must return what the host returns, as callers read data
  // from it.
  it('marks what other code sends straight to the host, once, and passes its answers on', () => {
    window.history.replaceState(null, '', '/?target=_blank');
    const shellreq = vi.fn(() => 'answer');
    const host = withHost({ shellreq });
    host.installShellreqProxy();
    const installed = window.zlobject?.shellreq;
    host.installShellreqProxy();
    // The second call leaves the function of the first in place; a wrapper around the wrapper
    // would be a different one.
    expect(window.zlobject?.shellreq).toBe(installed);
    expect(window.zlobject?.shellreq?.(JSON.stringify(jump))).toBe('answer');
    expect(shellreq).toHaveBeenCalledWith(expect.stringContaining('"ismodaltype":"1"'));
  });

  // A relative address is resolved against the page before it is opened. Addresses with
  // `javascript:` or `data:` open nothing.
  it.each([
    ['https://a.example/x', 'https://a.example/x'],
    ['/relative', 'http://localhost:3000/relative'],
    ['javascript:alert(1)', undefined],
    ['data:text/html,x', undefined],
  ])('without a host %s opens %s', (url, opened) => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    createHostAdapter().openUrl({ url });
    expect(open.mock.calls).toEqual(opened ? [[opened, '_blank', 'noopener']] : []);
  });
});

describe('native pages', () => {
  // The index follows the code that was meant. In `['', 'a', 'b']` index 1 is 'a', which stands at
  // 0 once the blank is gone. Index 5 lies beyond the single code that is left and becomes 0, as
  // does NaN. With no code left the host isn't called, and the answer is false.
  it.each<[string, Parameters<ReturnType<typeof createHostAdapter>['openStockDetail']>, unknown[] | null]>([
    ['blank codes fall out, the index stays inside', [['600000.SH', ' ', ''], 5], [['600000.SH'], 0]],
    ['blank codes before the one that is meant', [['', 'a', 'b'], 1], [['a', 'b'], 0]],
    ['one code', ['600000.SH'], [['600000.SH'], 0]],
    ['a broken index', [['a', 'b'], Number.NaN], [['a', 'b'], 0]],
    ['nothing to open', [['', null]], null],
  ])('openStockDetail: %s', (_name, call, received) => {
    const openStockDetail = vi.fn();
    expect(withHost({ openStockDetail }).openStockDetail(...call)).toBe(received !== null);
    expect(openStockDetail.mock.calls).toEqual(received ? [received] : []);
  });

  // The host's own `openStockDetail` would answer true, yet the result is false: once the managed
  // document has been asked, its answer stands and the host is no second try.
  it('believes the managed document only when it says exactly true', () => {
    const answer = vi.fn<() => unknown>(() => undefined);
    const host = withHost(
      { openStockDetail: () => true },
      {
        hasPageBridge: () => true,
        getOrvexPageProtocol: () => 'harmony-json-v1',
        openStockDetail: answer,
        openOrvexPage: answer,
      },
    );
    expect([host.openStockDetail('a'), host.openOrvexPage({ mainUrl: 'u' })]).toEqual([false, false]);
    answer.mockReturnValue(true);
    expect([host.openStockDetail('a'), host.openOrvexPage({ mainUrl: 'u' })]).toEqual([true, true]);
    // Under this protocol the page travels as JSON text, not as an object.
    expect(answer).toHaveBeenLastCalledWith('{"mainUrl":"u"}');
  });

  // The form depends on the protocol that the host names: an object when it names none, JSON text
  // for `android-json-v1`. The empty `mainTitle` is dropped in both.
  it('hands Android the page as text and others as an object', () => {
    const openOrvexPage = vi.fn();
    const page = { mainUrl: 'u', mainTitle: '' };
    withHost({ openOrvexPage }).openOrvexPage(page);
    withHost({ openOrvexPage, getOrvexPageProtocol: () => 'android-json-v1' }).openOrvexPage(page);
    expect(openOrvexPage.mock.calls).toEqual([[{ mainUrl: 'u' }], ['{"mainUrl":"u"}']]);
  });
});

// Slashes and question marks in the file name become underscores. `%2F` in the address reaches the
// host as a slash, but the address with `%3F` goes out as given: decoded, the question mark would
// begin a query and cut the path short.
it('downloads: the host gets the decoded address, a browser link the given one', () => {
  const downOrvexFile = vi.fn();
  const url = 'https://a.example/%E6%8A%A5%2F1.pdf';
  withHost({ downOrvexFile }).downloadFile({ fileName: '../a.pdf', url });
  expect(downOrvexFile).toHaveBeenCalledWith('.._a.pdf', 'https://a.example/报/1.pdf');
  const asked = 'https://a.example/1/%E6%8A%A5%3F.pdf';
  withHost({ downOrvexFile }).downloadFile({ fileName: '报?.pdf', url: asked });
  expect(downOrvexFile).toHaveBeenLastCalledWith('报_.pdf', asked);

  delete window.zlobject;
  const clicked: string[] = [];
  // A `function` and not an arrow, because `this` is the link being clicked.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    clicked.push(this.href);
  });
  createHostAdapter().downloadFile({ url });
  createHostAdapter().downloadFile({ url: 'javascript:alert(1)' });
  expect(clicked).toEqual([url]);
});

// The handler is published on the window under the given name. `SubFlag` "1" puts it there and
// returns the host's number 7; "2" takes it away and returns null, although the host answers 7
// again.
it('takes a cancelled speed request off the window', () => {
  const host = withHost({ webSpeedRequest: () => 7 });
  const onData = vi.fn();
  expect(host.subscribeSpeed('onSpeed', {}, '{"SubFlag":"1"}', onData)).toBe(7);
  expect(Reflect.get(window, 'onSpeed')).toBe(onData);
  expect(host.subscribeSpeed('onSpeed', {}, '{"SubFlag":"2"}', onData)).toBeNull();
  expect('onSpeed' in window).toBe(false);
});

it.each([
  ['warn', '', 'text', ['WebLog', '[W] text']],
  ['', 'Tag', '', ['Tag', '[I] ']],
])('native log line for level "%s", tag "%s"', (level, tag, text, written) => {
  const logWeb = vi.fn();
  expect(withHost({ logWeb }).writeNativeLog(level, tag, text)).toBe(true);
  expect(logWeb).toHaveBeenCalledWith(...written);
});

// @vitest-environment jsdom
import { act } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { ChatFileParseWatcher } from './ChatFileParseWatcher';

const calls: [path: string, body: unknown][] = [];
let answer: object;

beforeEach(() => {
  calls.length = 0;
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    calls.push([url.replace(/^.*api/, ''), JSON.parse(String(body)).body]);
    return new Response(JSON.stringify(answer));
  });
  drawn(
    <Provider store={appStore}>
      <ChatFileParseWatcher />
    </Provider>,
  );
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const chatDoc = () => appStore.getState().a2a.chatDoc;
const attach = (fileName: string) => {
  appStore.dispatch(a2aActions.clearChatDoc());
  act(() => void appStore.dispatch(a2aActions.setChatDoc({ file: { fileId: 'f', fileName } })));
};

it.each([
  ['a.pdf', { status: '0', body: { data: [{ code: '0' }] } }, '/pdf/parse', { docId: 'f' }, true],
  ['a.pdf', { status: '0', body: { data: [{ code: 1101 }] } }, '/pdf/parse', { docId: 'f' }, false],
  ['a.PNG', { status: '0' }, '/imageAnalysis', { docIds: [{ id: 'f' }] }, true],
  ['a.PNG', { status: '2' }, '/imageAnalysis', { docIds: [{ id: 'f' }] }, false],
])('has %s parsed; answered %j', async (name, reply, path, body, isReady) => {
  answer = reply;
  attach(name);
  expect(chatDoc()).toMatchObject({ loading: true, fulfilled: false });
  await vi.waitFor(() =>
    expect(chatDoc()).toMatchObject({ loading: false, error: !isReady, fulfilled: isReady }),
  );
  expect(calls).toMatchObject([[path, body]]);
});

it('has the phone send its log after a broken line', async () => {
  const sendLocalLog = vi.fn();
  vi.stubGlobal('zlobject', { sendLocalLog });
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('offline')));
  vi.spyOn(console, 'error').mockReturnValue();
  for (const [count, name] of ['a.pdf', 'a.png'].entries()) {
    attach(name);
    await vi.waitFor(() => expect(chatDoc()).toMatchObject({ loading: false, error: true }));
    expect(sendLocalLog).toHaveBeenCalledTimes(count + 1);
  }
});

it('leaves alone what the user attached meanwhile', async () => {
  answer = { status: '2' };
  attach('a.png');
  const file = { fileId: 'other' };
  act(() => void appStore.dispatch(a2aActions.setChatDoc({ file, loading: false, fulfilled: true })));
  await vi.waitFor(() => expect(console.warn).toHaveBeenCalled());
  expect(chatDoc()).toMatchObject({ file, error: false, fulfilled: true });
});

it('uploads a picture that is still a file of the page, and has it parsed then', async () => {
  const upload = vi.fn();
  class FakeUpload extends EventTarget {
    upload = new EventTarget();
    status = 200;
    response = { errorCode: 0, data: 'stored-1' };
    open(_method: string, address: string) {
      upload(address);
    }
    setRequestHeader() {}
    send() {
      this.dispatchEvent(new Event('load'));
    }
  }
  vi.stubGlobal('XMLHttpRequest', FakeUpload);
  vi.stubGlobal('fetch', async (url: string) => {
    if (url.includes('GetConfigUserInfo'))
      return Response.json({ errorCode: 0, data: { rootNodeId: 'root-1' } });
    if (url.includes('createDocument')) return Response.json({ errorCode: 0, data: { fileId: 'f2' } });
    return Response.json({ status: '0' });
  });
  appStore.dispatch(a2aActions.clearChatDoc());
  const upDataFile = new File(['x'], 'a.png');
  act(() => {
    appStore.dispatch(
      a2aActions.setChatDoc({
        file: { fileName: 'a.png' },
        isImageFlag: true,
        isUpDataing: true,
        upDataFile,
      }),
    );
  });
  await vi.waitFor(() =>
    expect(chatDoc()).toMatchObject({ fulfilled: true, file: { fileId: 'f2', fileSource: 'USER' } }),
  );
  expect(upload).toHaveBeenCalledWith(expect.stringContaining('parentFolderId=root-1'));
});

// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { VodMediaUploader } from './VodMediaUploader';

const MEBIBYTE = 1024 * 1024;

interface Sent {
  method: string;
  url: URL;
  size: number;
}

let sent: Sent[];
let asked: { action: string; host: string; body: Record<string, unknown> }[];
/** What the service for video on demand answers, by action; a number is a broken answer. */
let answers: Record<string, () => unknown>;
let onStorage: (request: Sent) => Promise<number> | number;

/** The storage as the uploader meets it: parts go by XMLHttpRequest. */
class FakeRequest {
  upload: { onprogress?: (event: object) => void } = {};
  status = 0;
  responseText = '';
  onload = () => {};
  onabort = () => {};
  onerror = () => {};
  private request!: Sent;
  private isOver = false;
  open = (method: string, url: string) => {
    this.request = { method, url: new URL(url), size: 0 };
  };
  setRequestHeader = () => {};
  getResponseHeader = () => '"tag"';
  abort = () => {
    this.isOver = true;
    this.onabort();
  };
  send = async (body: Blob) => {
    this.request.size = body.size;
    sent.push(this.request);
    this.status = await onStorage(this.request);
    if (this.isOver) return;
    const { size: total } = body;
    this.upload.onprogress?.({ lengthComputable: true, loaded: total, total });
    const hasBegun = this.request.url.searchParams.has('uploads');
    this.responseText = hasBegun ? '<UploadId>u1</UploadId>' : '';
    this.onload();
  };
}

const place = (seconds = 1800) => ({
  vodSessionKey: 'session',
  storageBucket: 'meetings',
  storageAppId: 7,
  storageRegionV5: 'north',
  timestamp: Math.floor(Date.now() / 1000),
  tempCertificate: {
    secretId: 'id',
    secretKey: 'key',
    token: 'token',
    expiredTime: Math.floor(Date.now() / 1000) + seconds,
  },
  video: { storagePath: '/a/b' },
});

beforeEach(() => {
  sent = [];
  asked = [];
  onStorage = () => 200;
  answers = {
    PrepareUploadUGC: () => ({ cosRegionList: [{ region: 'north', domain: 'a.invalid' }] }),
    ApplyUploadUGC: () => place(),
    CommitUploadUGC: () => ({ fileId: 'f1' }),
  };
  vi.stubGlobal('XMLHttpRequest', FakeRequest);
  vi.stubGlobal('fetch', async (url: string, { body }: { body?: string }) => {
    const [host, action] = url.split('/v3/index.php?Action=');
    if (!action) throw new TypeError('Failed to fetch');
    asked.push({ host, action, body: JSON.parse(body ?? '{}') });
    const answer = answers[action]();
    if (typeof answer === 'number') return new Response('', { status: answer });
    return Response.json(Object(answer).code ? answer : { code: 0, data: answer });
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const file = (size: number, name = 'a.wav', type = '') => {
  const made = new File([], name, { type });
  Object.defineProperty(made, 'size', { value: size });
  made.slice = (from = 0, to = size) => ({ size: Math.min(to, size) - from }) as Blob;
  return made;
};
const start = (options: Partial<ConstructorParameters<typeof VodMediaUploader>[0]> = {}) => {
  const uploader = new VodMediaUploader({
    getSignature: async () => 'signature',
    mediaFile: file(20 * MEBIBYTE),
    retryDelay: 1,
    ...options,
  });
  uploader.start();
  return uploader;
};
const of = (action: string) => asked.filter((request) => request.action === action);
const methods = () => sent.map(({ method }) => method).join(' ');

it('sends a file in parts and registers it', async () => {
  const uploader = start();
  const progress: number[] = [];
  uploader.on('media_progress', ({ percent }) => progress.push(percent));
  expect(await uploader.done).toEqual({ fileId: 'f1' });
  expect(methods()).toBe('POST PUT PUT PUT POST');
  const sizes = sent.slice(1, 4).map(({ size }) => size / MEBIBYTE);
  expect(sizes.sort()).toEqual([4, 8, 8]);
  expect(sent[0].url.pathname).toBe('/storage/vod/meetings-7/north/a/b');
  expect(progress.at(-1)).toBe(1);
  // One region is no choice.
  expect(of('ApplyUploadUGC')[0].body).toEqual({
    signature: 'signature',
    videoName: 'a',
    videoType: 'wav',
    videoSize: 20 * MEBIBYTE,
    uploadFromWeb: true,
  });
});

it('names the quickest region once, and asks the other host after a silence', async () => {
  answers.PrepareUploadUGC = () => ({
    cosRegionList: ['north', 'south'].map((region) => ({ region, domain: `${region}.invalid` })),
  });
  const replies = [502, 502, 502, place()];
  answers.ApplyUploadUGC = () => replies.shift();
  await start().done;
  const tries = of('ApplyUploadUGC');
  expect(tries.map(({ host }) => host)).toEqual(['', '/backup', '', '/backup']);
  expect(tries.map(({ body }) => body.storageRegion)).toEqual(['north', undefined, undefined, undefined]);
  // The host that has answered serves the next ones, until it fails.
  answers.ApplyUploadUGC = () => ({ code: 10004, message: '文件信息不符' });
  await expect(start().done).rejects.toThrow('文件信息不符');
  expect(
    new Set(
      of('ApplyUploadUGC')
        .slice(4)
        .map(({ host }) => host),
    ),
  ).toEqual(new Set(['/backup']));
  expect(of('ApplyUploadUGC')).toHaveLength(8);
});

it('renews its keys before they end', async () => {
  answers.ApplyUploadUGC = () => place(of('ApplyUploadUGC').length > 1 ? 1800 : 0);
  await start({ ChunkParallelLimit: 1 }).done;
  expect(of('ApplyUploadUGC')[1].body).toEqual({
    signature: 'signature',
    vodSessionKey: 'session',
    uploadFromWeb: true,
  });
});

it.each([
  ['the beginning', 0, 'POST POST PUT PUT PUT POST'],
  ['a part', 2, 'POST PUT PUT PUT PUT POST'],
  ['the end', 4, 'POST PUT PUT PUT POST POST'],
])('sends %s again', async (_name, failing, expected) => {
  onStorage = () => (sent.length === failing + 1 ? 503 : 200);
  await start({ ChunkParallelLimit: 1 }).done;
  expect(methods()).toBe(expected);
});

it('outlasts half a minute without the storage', async () => {
  vi.useFakeTimers().setTimerTickMode('nextTimerAsync');
  const begin = Date.now();
  onStorage = () => (Date.now() - begin < 30_000 ? 503 : 200);
  expect(await start().done).toEqual({ fileId: 'f1' });
});

it('waits for the line without using up its tries', async () => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  onStorage = () => (navigator.onLine ? 200 : 503);
  const { done } = start({ ChunkRetryTimes: 1 });
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  // Longer than the pause between two tries.
  await new Promise((resolve) => setTimeout(resolve, 600));
  expect(sent).toHaveLength(1);
  onLine.mockRestore();
  window.dispatchEvent(new Event('online'));
  expect(await done).toEqual({ fileId: 'f1' });
});

it.each<[string, string, string]>([
  ['before the transfer has a number', 'uploads', 'POST DELETE'],
  ['in the middle of a part', 'partNumber', 'POST PUT DELETE'],
])('leaves nothing behind when it is cancelled %s', async (_name, moment, expected) => {
  const uploader = start({ ChunkParallelLimit: 1 });
  onStorage = ({ url }) => {
    if (url.searchParams.has(moment)) uploader.cancel();
    return 200;
  };
  await expect(uploader.done).rejects.toThrow('Meeting upload cancelled');
  expect(methods()).toBe(expected);
  expect(of('CommitUploadUGC')).toEqual([]);
});

it.each([
  ['录音', 'audio/mp4;codecs=opus', { videoName: '录音', videoType: 'mp4' }],
  ['公司.调研.M4A', '', { videoName: '公司.调研', videoType: 'm4a' }],
])('names %s', async (name, type, body) => {
  await start({ mediaFile: file(1, name, type) }).done;
  expect(of('ApplyUploadUGC')[0].body).toMatchObject(body);
});

it('sends a cover beside the media, or alone for a registered file', async () => {
  answers.ApplyUploadUGC = () => ({ ...place(), cover: { storagePath: '/a/cover' } });
  const coverFile = file(5, 'c.png');
  await start({ coverFile }).done;
  const body = { coverName: 'c', coverType: 'png', coverSize: 5 };
  expect(of('ApplyUploadUGC')[0].body).toMatchObject({ videoName: 'a', ...body });
  expect(sent.filter(({ url }) => url.pathname.endsWith('/a/cover')).map(({ method }) => method)).toEqual([
    'POST',
    'PUT',
    'POST',
  ]);
  await start({ mediaFile: undefined, coverFile, fileId: 'f1' }).done;
  expect(of('ApplyUploadUGC')[1].body).toMatchObject({ fileId: 'f1', ...body });
  expect(() => start({ mediaFile: undefined, coverFile })).toThrow('Wrong params');
});

it('goes on with an upload that a page has left behind', async () => {
  let left: [key: string, value: string][] = [];
  onStorage = () => {
    left = Object.entries(localStorage);
    return 200;
  };
  await start({ enableResume: true }).done;
  const [[key, value]] = left;
  expect(localStorage.getItem(key)).toBeNull();
  localStorage.setItem(key, value);
  await start({ enableResume: true }).done;
  expect(of('ApplyUploadUGC')[1].body).toMatchObject({ vodSessionKey: 'session' });
  expect(of('ApplyUploadUGC')[1].body.videoName).toBeUndefined();
});

it('sends small files whole, one after the other, and takes the former names', async () => {
  answers.ApplyUploadUGC = () => ({ ...place(), appId: 7, cover: { storagePath: '/a/cover' } });
  const uploader = start({
    mediaFile: undefined,
    videoFile: file(5),
    videoName: '调研',
    coverFile: file(5, 'c.png'),
    SliceSize: 5,
    FileParallelLimit: 1,
  });
  await uploader.done;
  expect(uploader.appId).toBe(7);
  expect(of('ApplyUploadUGC')[0].body.videoName).toBe('调研');
  expect(sent.map(({ method, url }) => `${method} ${url.pathname}${url.search}`)).toEqual([
    'PUT /storage/vod/meetings-7/north/a/b',
    'PUT /storage/vod/meetings-7/north/a/cover',
  ]);
});

it('never renews the keys of a regional endpoint', async () => {
  answers.ApplyUploadUGC = () => ({ ...place(0), StorageRegionV5: 'south' });
  await start({ storageType: 's3' }).done;
  expect(of('ApplyUploadUGC')).toHaveLength(1);
  expect(sent[0].url.pathname).toBe('/storage/vod/meetings-7/south/a/b');
});

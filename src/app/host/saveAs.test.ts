// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { saveAs } from './saveAs';

const saved: [name: string, address: string][] = [];

beforeEach(() => {
  saved.length = 0;
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    saved.push([this.download, this.href]);
  });
  URL.createObjectURL = () => 'blob:kept';
  vi.stubGlobal('fetch', async (address: string) => {
    if (address.includes('silent')) throw new TypeError('no answer');
    return { ok: !address.includes('closed'), blob: async () => new Blob(['x']) };
  });
});

it.each([
  ['a file under its own name', new File([''], 'a.pdf'), undefined, ['a.pdf', 'blob:kept']],
  ['content without a name', new Blob(['']), undefined, ['download', 'blob:kept']],
  ['our own address as it is', '/files/a.pdf', 'b.pdf', ['b.pdf', 'http://localhost:3000/files/a.pdf']],
  ['what another host lets us read', 'https://a.example/a', 'a', ['a', 'blob:kept']],
  ['what it refuses, by its address', 'https://a.example/closed', 'a', ['a', 'https://a.example/closed']],
  ['what gives no answer, too', 'https://a.example/silent', 'a', ['a', 'https://a.example/silent']],
])('saves %s', async (_name, data, name, link) => {
  saveAs(data, name);
  await vi.waitFor(() => expect(saved).toEqual([link]));
});

it.each([
  ['content', new Blob(['x'])],
  ['an address', '/files/a.pdf'],
])('hands %s to an iPhone, whose web view saves nothing itself', async (_name, data) => {
  vi.stubGlobal('navigator', { userAgent: 'iPhone' });
  const save = vi.fn();
  vi.stubGlobal('nativeSaveBase64File', save);
  saveAs(data, 'a/b.pdf');
  await vi.waitFor(() => expect(save).toHaveBeenCalledOnce());
  expect(save.mock.calls[0]).toEqual([expect.stringMatching(/;base64,eA==$/), 'a_b.pdf']);
  expect(saved).toEqual([]);
});

// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type DocumentKind, formatDocumentTime } from './documentTime';
import { isRestrictedNewsNotice, prepareNewsBody, renderNewsBody } from './newsBody';
import { buildReadingPath, readReadingEntry } from './readingHandoff';

describe('formatDocumentTime', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date(2024, 4, 6, 12), toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  it.each<[DocumentKind, unknown, string]>([
    ['news', '2024-05-06 09:31:00', '09:31'],
    ['news', '9:31:25', '9:31'],
    ['news', '093125', '09:31'],
    ['news', '2024-05-05 23:59:00', '05/05'],
    ['news', 1714986000, '09:00'],
    ['news', '20240506', '20240506'],
    ['news', '', '--'],
    ['announcement', '2024-05-06', '05/06'],
    ['announcement', '5/6', '05/06'],
    ['commodity-news', '2024-05-06 09:31:00', '2024-05-06 09:31'],
    ['commodity-news', '2024-05-06 09:31', '2024-05-06 09:31'],
    ['report', '2024-05-06 10:05:00', '10:05'],
    ['report', '20240505', '05/05'],
    ['event', '2024/05/06', '2024-05-06'],
    ['event', '5/6', '05/06'],
  ])('%s: %s', (kind, value, text) => {
    expect(formatDocumentTime(value, kind)).toBe(text);
  });
});

describe('a document handed to the reading page', () => {
  let user = 'ann';
  beforeEach(() => {
    user = 'ann';
    localStorage.clear();
    vi.stubGlobal('zlobject', { shellreq: () => JSON.stringify({ loginname: user }) });
  });
  afterEach(() => vi.unstubAllGlobals());

  const read = (path: string, code = '600000.SH') => {
    const [, kind, id, search = ''] = /\/read\/(\w+)\/([^?]+)\??(.*)$/.exec(path) ?? [];
    return readReadingEntry(code, kind, id, search);
  };
  const entry = { title: 'T', body: 'words', documentId: '7' };

  it('lies unreadable on the device, for the one who opened it', () => {
    const path = buildReadingPath('600000.SH', 'report', entry);
    expect(path).toMatch(/^\/assets\/stock\/600000\.SH\/read\/report\/\d{13}-[0-9a-f]{32}\?documentId=7$/);
    expect(JSON.stringify(localStorage)).not.toContain('words');
    expect(read(path)).toMatchObject(entry);
    expect(read(path, '600001.SH')).toMatchObject({ title: '', documentId: '7' });
    user = 'ben';
    expect(read(path)).toMatchObject({ title: '', body: '', documentId: '7' });
  });

  it('keeps the twelve latest', () => {
    const paths = Array.from({ length: 13 }, (_, second) => {
      vi.setSystemTime(Date.now() + second);
      return buildReadingPath('600000.SH', 'report', entry);
    });
    expect(localStorage).toHaveLength(12);
    expect(read(paths[12]).title).toBe('T');
    vi.useRealTimers();
  });

  it('travels in the address where the device keeps nothing', () => {
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new Error('full');
    });
    const path = buildReadingPath('600000.SH', 'report', entry);
    expect(path).toContain('entry=');
    expect(read(path)).toMatchObject(entry);
    vi.restoreAllMocks();
  });

  it('stores nothing for an id alone', () => {
    expect(buildReadingPath('600000.SH', 'insight', { detailId: 'a' })).toMatch(/\?detailId=a$/);
    expect(localStorage).toHaveLength(0);
  });
});

describe('the body of a news item', () => {
  it.each([
    ['scripts and handlers go', '<p onclick="x()" style="a">a<script>x()</script></p>', '<p>a</p>'],
    ['links leave their words', '<a href="javascript:x()">b</a>', 'b'],
    [
      'cells keep plain spans',
      '<table><tbody><tr><td colspan="2" rowspan="2px">c</td></tr></tbody></table>',
      '<table><tbody><tr><td colspan="2">c</td></tr></tbody></table>',
    ],
    [
      'unsafe pictures leave their words',
      '<img src="ftp://a/b.png" alt="d"><img src="https://u:p@a/b" alt="e">',
      'de',
    ],
  ])('%s', (_name, html, expected) => {
    expect(prepareNewsBody(html)).toBe(expected);
  });

  it('shows pictures by whole addresses, which learn nothing of the page', () => {
    const html = prepareNewsBody('<img src="/a.png">');
    expect(html).toMatch(/src="https:\/\/.+\/a\.png"/);
    expect(html).toContain('referrerpolicy="no-referrer"');
  });

  it('keeps indented paragraphs as text, and lets markdown bring back nothing that went', () => {
    const html = renderNewsBody('    indented\n\n[f](javascript:x) ![g](ftp://a/b)');
    expect(html).toContain('<p>indented</p>');
    expect(html).not.toMatch(/<a|<img|<code/);
  });

  it.each([
    ['正文受版权限制，请访问原文链接。', true],
    ['<p>您暂无权限查看该文章。</p>', true],
    ['正文受版权限制，请访问原文链接。其余如下', false],
  ])('%s', (html, isNotice) => {
    expect(isRestrictedNewsNotice(html)).toBe(isNotice);
  });
});

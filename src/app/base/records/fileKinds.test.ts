import { expect, it } from 'vitest';
import { canPreviewInline, fileExtension, fileKind, primaryFileUrl } from './fileKinds';

it.each([
  ['a.pdf|https://files.example/b.pdf', 'https://files.example/b.pdf'],
  ['a.pdf|b.pdf', 'a.pdf'],
  ['|name', '|name'],
  [null, ''],
])('takes the first address of %s', (value, address) => expect(primaryFileUrl(value)).toBe(address));

it.each([
  ['/Report.PDF?x=1#y', '.pdf', 'pdf', true],
  ['deck.pptx', '.pptx', null, true],
  ['page.html', '.html', 'html', true],
  ['https://example.com/page.html', '.html', 'html', false],
  ['README', '', null, false],
])('tells what %s is', (address, extension, kind, isCard) => {
  expect([fileExtension(address), fileKind(address), canPreviewInline(address)]).toEqual([
    extension,
    kind,
    isCard,
  ]);
});

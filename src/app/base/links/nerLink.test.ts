import { expect, it } from 'vitest';
import { decodeNerLink, encodeNerLink, parseNerTarget } from './nerLink';

const moutai = { id: '600519.SH', type: 'stockCN' };

it('writes a link that every form of reading gives back', () => {
  const link = encodeNerLink({ id: ' 600519.sh ', type: 'stockCN' });
  expect(link).toBe(`#ner:${encodeURIComponent('{"id":"600519.SH","type":"stockCN"}')}`);
  for (const text of [link, link.slice(1), 'ner:600519.SH-stockCN'])
    expect(decodeNerLink(text)).toEqual(moutai);
});

it('knows American exchanges by their single letter', () => {
  expect(parseNerTarget({ id: 'aapl.o', type: 'stockUS' })).toEqual({ id: 'AAPL.O', type: 'stockUS' });
});

it.each([
  ['a bond', { id: '010107.SH', type: 'bond' }],
  ['a code without its exchange', { id: '600519', type: 'stockCN' }],
  ['an exchange that begins with a digit', { id: '600519.1A', type: 'stockCN' }],
  ['nothing', undefined],
])('takes %s for no target', (_name, value) => {
  expect(parseNerTarget(value)).toBeNull();
  expect(encodeNerLink(value)).toBe('');
});

it.each(['https://news.example', '#ner:%7B%22id%22%3A1%7D', '#ner:%E0%A4%A', ''])(
  'reads nothing from "%s"',
  (link) => {
    expect(decodeNerLink(link)).toBeNull();
  },
);

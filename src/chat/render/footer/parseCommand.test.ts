/*
 * Runs command texts through parseCommand and compares the returned JSON, once parsed, with the
 * expected operate and data. Texts that hold no usable command must give the empty string itself.
 */
import { expect, it } from 'vitest';
import { parseCommand } from './parseCommand';

const parsed = (text: string) => {
  const command = parseCommand(text);
  // An empty string is passed on unparsed, because JSON.parse would throw on it; a missed command
  // then fails in the comparison.
  return command && (JSON.parse(command) as { operate: string; data: Record<string, unknown> });
};

it.each([
  ['a whole page number before the jump id', '!command(518)', 'pagejumpnew', { functionid: '922601750003' }],
  [
    'the same number with a field',
    '!command(518,X=1)',
    'pagejumpnew',
    { functionid: '80230009', id: '78097' },
  ],
  [
    'other brackets and letter cases',
    'go !CommandParam[24115,param=abc]',
    'pagejumpnew',
    { functionid: '802300070001', id: 'ABC' },
  ],
  [
    'a security',
    '!command(24115,ZoltCode=600519.sh)',
    'pagejump',
    { functionid: '800000020001', zoltcode: '600519.SH', topTabViewEnum: 3 },
  ],
  ['a node of the tree', '!command(8520,NodeID=N800313)', 'pagejumpnew', { functionid: '802300020012' }],
])('reads %s', (_name, text, operate, data) => {
  expect(parsed(text)).toEqual({ operate, data });
});

it('keeps an address as it is written, up to its end', () => {
  // Upper-casing would change Read and aB1, and splitting at commas would cut the address after
  // from=x.
  const url = 'https://news.example/Read?Id=aB1&from=x,y';
  expect(parsed(`!command(29979,url=${url})`)).toMatchObject({ operate: 'openurl', data: { url } });
});

// The empty argument fails in the pattern already, which wants at least one character between the
// brackets.
it.each([
  ['no command', 'command(518)'],
  ['an empty argument', '!command()'],
  ['an unknown node', '!command(8520,NODEID=N999)'],
  ['an unknown number', '!command(7)'],
  ['an address that is no web page', '!command(29979,url=javascript:alert(1))'],
])('does nothing for %s', (_name, text) => {
  expect(parseCommand(text)).toBe('');
});

// @vitest-environment jsdom
import { afterEach, expect, it } from 'vitest';
import { commandCode } from './commandCode';
import { localizeQuery, withLanguageId } from './queryLanguageOption';
import { quoteLiteral } from './quoteLiteral';

afterEach(() => window.history.replaceState(null, '', '/'));

it.each([
  ['a LATENCY(500 MS)', "a OPTION(LANGUAGE = 'EN') LATENCY(500 MS)"],
  ["a option (X = '1') latency (9 MS)", "a OPTION(X = '1', LANGUAGE = 'EN') latency (9 MS)"],
  ['a', "a OPTION(LANGUAGE = 'EN')"],
])('asks for English names in %s, and only in English', (statement, english) => {
  expect(localizeQuery(statement)).toBe(statement);
  expect(withLanguageId({ langId: 1 })).toEqual({ langId: 0 });
  window.history.replaceState(null, '', '/?lang=en');
  expect(localizeQuery(statement)).toBe(english);
  expect(withLanguageId({ timeout: 5 })).toEqual({ timeout: 5, langId: 1 });
});

it('lets no quote end a literal', () => {
  expect(quoteLiteral("A' OR 'B")).toBe("'A'' OR ''B'");
  expect(quoteLiteral(`A"'B`, '"')).toBe(`"A""'B"`);
});

it.each([
  [' au(t+d).sge ', 'AU(T+D).SGE'],
  ['600000.SH', '600000.SH'],
  ...['6 0', '6\n0', '6"', "6'", '6[', '6]', '6<', '6>', '6,7', '6:7', '6=7', '6*'].map((code) => [code, '']),
])('takes %j into a command as %j', (code, expected) => {
  expect(commandCode(code)).toBe(expected);
});

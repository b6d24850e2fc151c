/*
 * Checks the texts for error codes and the reading of gateway lists against fixed examples, among
 * them a code just past the range of statement errors and lists that name no gateway.
 */
import { expect, it } from 'vitest';
import { describeErrorCode } from './errorCodes';
import { parseHalvoAsPool } from './parseHalvoAsPool';

it.each([
  [12291, '错误码: 12291 (0x3003) - SQL解析失败'],
  [0, '错误码: 0 (0x0000) - 成功'],
  [65538, '错误码: 65538 (0x10002) - 服务端SQL执行错误 (错误码: 3)'],
  [65792, '错误码: 65792 (0x10100) - 未知错误(0x10100)'],
])('describes the code %i', (code, text) => {
  expect(describeErrorCode(code)).toBe(text);
});

it.each([
  ['a:1/; ;b', ['WSS://a:1/HQWS/WS', 'WSS://b/HQWS/WS']],
  ['ws://a;wss://b/hqws/ws/', ['ws://a/HQWS/WS', 'wss://b/hqws/ws']],
  [' ; ', undefined],
  [undefined, undefined],
])('reads the gateways in %o', (pool, endpoints) => {
  const parsed = parseHalvoAsPool(pool);
  // Puts the main gateway before the backups, in the order of the list, and stays undefined where
  // none was named.
  expect(parsed && [parsed.wsEndpoint, ...parsed.backupWsEndpoints]).toEqual(endpoints);
});

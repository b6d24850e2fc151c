// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { errorDiagnosticFields, formatSessionDiagnostic, redactDiagnosticValue } from './sessionDiagnostics';

it.each([
  ['Authorization: Bearer abc.def-1', 'Authorization: [REDACTED] [REDACTED]'],
  ['bearer  abc=, then', 'bearer [REDACTED], then'],
  ['?zolt.sessionid=a1b2&next=1', '?zolt.sessionid=[REDACTED]&next=1'],
  ['{"sessionKey":"a1b2","x":1}', '{"sessionKey":"[REDACTED]","x":1}'],
  ["accessToken = 'a1b2'", "accessToken = '[REDACTED]'"],
  ['id 0123456789abcdefABCDEF01 0123456789abcdef', 'id [REDACTED] 0123456789abcdef'],
  ['one\r\ntwo | three\t four ', 'one two three four'],
  [undefined, ''],
])('redacts %s', (value, expected) => {
  expect(redactDiagnosticValue(value)).toBe(expected);
});

it.each([
  [403, { httpStatus: 403, errorMessage: '' }],
  [
    { response: { status: 502 }, code: 'E1' },
    { httpStatus: 502, errorCode: 'E1' },
  ],
  [new TypeError('token=a1b2'), { httpStatus: '', errorName: 'TypeError', errorMessage: 'token=[REDACTED]' }],
])('reads the error %s', (error, expected) => {
  expect(errorDiagnosticFields(error)).toMatchObject(expected);
});

it('names the security and the route without its query', () => {
  window.history.replaceState(null, '', '/app/#/assets/stock/600000.SH?zolt.sessionid=a1b2');
  expect(formatSessionDiagnostic('session_missing', { source: 'halvo_session', hasSession: false })).toBe(
    '单券详情会话诊断 | biz=StockDetailSession, result=session_missing, module=assets, scene=stockDetail, ' +
      'source=halvo_session, hasSession=false, zoltCode=600000.SH, route=/app/#/assets/stock/600000.SH',
  );
});

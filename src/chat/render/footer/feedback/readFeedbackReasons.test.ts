import { expect, it } from 'vitest';
import { readFeedbackReasons } from './readFeedbackReasons';

const reason = (display: string) => ({ code: 'a', display });

it.each([
  ['both languages', '{"zh":"数据有误","en":"Wrong figures"}', '数据有误', 'Wrong figures'],
  ['one language', '{"zh":"数据有误"}', '数据有误', '数据有误'],
  ['a plain text', '12', '12', '12'],
])('labels a reason with %s', (_name, display, zh, en) => {
  const reply = { code: 0, data: { feedback: [reason(display), { code: 'b' }, { display }] } };
  expect(readFeedbackReasons(reply, false)).toEqual([{ code: 'a', label: zh }]);
  expect(readFeedbackReasons(reply, true)).toEqual([{ code: 'a', label: en }]);
});

it.each([[{ code: 500, data: [reason('x')] }], [{ code: 0, data: null }], [null]])(
  'fails for the reply %j',
  (reply) => {
    expect(() => readFeedbackReasons(reply, false)).toThrow();
  },
);

import { expect, it } from 'vitest';
import { LtcTime } from './LtcTime';

const code = (top: bigint, wall: number, dst = 0n) =>
  BigInt.asIntN(64, (top << 56n) | (dst << 48n) | BigInt(wall));
const wall = Date.UTC(2026, 0, 5, 9, 30, 0, 250);

it.each([
  ['east of Greenwich', code(0x20n, wall), 'UTC+8', '2026-01-05T01:30:00.250Z'],
  ['west of Greenwich', code(0xecn, wall), 'UTC-5', '2026-01-05T14:30:00.250Z'],
  ['daylight saving', code(0xecn, wall, 2n), 'UTC-5', '2026-01-05T13:30:00.250Z'],
  ['a quarter hour', code(23n, wall), 'UTC+5.75', '2026-01-05T03:45:00.250Z'],
  ['before 1970', (1n << 47n) | 500n, 'UTC+0', '1969-12-31T23:59:59.500Z'],
])('reads a time %s', (_name, raw, zoneText, utc) => {
  const time = new LtcTime(raw);
  expect([time.toParts().zoneText, time.toUtcISOString()]).toEqual([zoneText, utc]);
});

it('shows the wall clock of the place', () => {
  const time = new LtcTime(code(0x20n, wall));
  expect([time.toLtcLocalTimeString(), time.toUtcTimeString(), time.getMillisecond()]).toEqual([
    '2026-01-05 09:30:00',
    '2026-01-05 01:30:00',
    250,
  ]);
  expect(new LtcTime(code(0xecn, wall, 2n)).toSummaryString()).toBe(`UTC-5 · dst=2 · ltcEpochMs=${wall}`);
});

it.each([
  [' -15 ', -15n],
  [15, 15n],
  [2 ** 53, undefined],
  ['1.5', undefined],
  [null, undefined],
])('takes %o for the code %s', (value, raw) => {
  expect(LtcTime.parse(value)?.getRawValue()).toBe(raw);
});

it('tells a time code from milliseconds', () => {
  expect([code(0x20n, wall), wall, -1n, 'x'].map(LtcTime.hasEncodedMetadata)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

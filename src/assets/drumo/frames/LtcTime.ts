const INVALID_EPOCH = -1n;
const EPOCH_MASK = 0x00007fffffffffffn;
const SIGN_MASK = 0x0000800000000000n;
const METADATA_MASK = 0xffff000000000000n;
const DST_SHIFT_BITS = 48n;
const CITY_SHIFT_BITS = 51n;
const ZONE_SHIFT_BITS = 56n;

const ZONE_MS = 900_000n;
const DST_MS = 1_800_000n;

/**
 * The time code of market data: the wall clock at its place, counted as if it were UTC, beside the place's offset.
 * Zones count quarter hours, daylight saving half hours; the epoch is sign and magnitude.
 */
export class LtcTime {
  constructor(private readonly code: bigint = INVALID_EPOCH) {}

  static parse(value: unknown): LtcTime | undefined {
    if (typeof value === 'bigint') return new LtcTime(value);
    if (typeof value === 'number' && Number.isSafeInteger(value)) return new LtcTime(BigInt(value));
    if (typeof value === 'string' && /^\s*-?\d+\s*$/.test(value)) return new LtcTime(BigInt(value.trim()));
    return undefined;
  }

  /** Tells a time code from a plain count of milliseconds. */
  static hasEncodedMetadata(value: unknown): boolean {
    const time = LtcTime.parse(value);
    return time !== undefined && !time.isInvalid() && (time.code & METADATA_MASK) !== 0n;
  }

  isInvalid(): boolean {
    return this.code === INVALID_EPOCH;
  }

  getRawValue(): bigint {
    return this.code;
  }

  getZone(): number {
    return Number(BigInt.asIntN(8, this.code >> ZONE_SHIFT_BITS));
  }

  getCity(): number {
    return Number((this.code >> CITY_SHIFT_BITS) & 0x1fn);
  }

  getDst(): number {
    return Number((this.code >> DST_SHIFT_BITS) & 0x7n);
  }

  getMillisecond(): number {
    return Number((this.code & EPOCH_MASK) % 1000n);
  }

  getLtcEpochInMilliseconds(): bigint {
    const magnitude = this.code & EPOCH_MASK;
    return (this.code & SIGN_MASK) === 0n ? magnitude : -magnitude;
  }

  getUtcEpochInMilliseconds(): bigint {
    return this.getEpochInMillisecondsForZone(0);
  }

  /** The wall clock of another zone at the same instant. */
  getEpochInMillisecondsForZone(zone: number, dst = 0): bigint {
    return (
      this.getLtcEpochInMilliseconds() +
      BigInt(zone - this.getZone()) * ZONE_MS +
      BigInt(dst - this.getDst()) * DST_MS
    );
  }

  getLocalEpochInMilliseconds(): bigint {
    return this.getEpochInMillisecondsForZone(localZoneInLtcUnits());
  }

  getLtcEpochInSeconds(): bigint {
    return this.getLtcEpochInMilliseconds() / 1000n;
  }

  getUtcEpochInSeconds(): bigint {
    return this.getUtcEpochInMilliseconds() / 1000n;
  }

  getLocalEpochInSeconds(): bigint {
    return this.getLocalEpochInMilliseconds() / 1000n;
  }

  toLtcLocalTimeString(): string {
    return formatUtcFields(this.getLtcEpochInMilliseconds());
  }

  toUtcTimeString(): string {
    return formatUtcFields(this.getUtcEpochInMilliseconds());
  }

  toUtcISOString(): string {
    const date = new Date(Number(this.getUtcEpochInMilliseconds()));
    return Number.isNaN(date.getTime()) ? '' : date.toISOString();
  }

  toParts() {
    const offsetHours = this.getZone() / 4;
    return {
      rawValue: this.code,
      zone: this.getZone(),
      offsetHours,
      zoneText: `UTC${offsetHours >= 0 ? '+' : ''}${offsetHours}`,
      city: this.getCity(),
      dst: this.getDst(),
      ltcEpochMilliseconds: this.getLtcEpochInMilliseconds(),
      ltcEpochSeconds: this.getLtcEpochInSeconds(),
      utcEpochMilliseconds: this.getUtcEpochInMilliseconds(),
      utcEpochSeconds: this.getUtcEpochInSeconds(),
      millisecond: this.getMillisecond(),
      ltcLocalText: this.toLtcLocalTimeString(),
      utcText: this.toUtcTimeString(),
    };
  }

  toSummaryString(): string {
    const { zoneText, city, dst, ltcEpochMilliseconds } = this.toParts();
    return [
      zoneText,
      ...(city === 0 ? [] : [`city=${city}`]),
      ...(dst === 0 ? [] : [`dst=${dst}`]),
      `ltcEpochMs=${ltcEpochMilliseconds}`,
    ].join(' · ');
  }
}

/** The worker clock's own offset: `getTimezoneOffset` counts minutes to the west. */
function localZoneInLtcUnits(): number {
  return Math.round(-new Date().getTimezoneOffset() / 15);
}

function formatUtcFields(milliseconds: bigint): string {
  const date = new Date(Number(milliseconds));
  if (Number.isNaN(date.getTime())) return '';
  const two = (value: number) => String(value).padStart(2, '0');
  const day = `${date.getUTCFullYear()}-${two(date.getUTCMonth() + 1)}-${two(date.getUTCDate())}`;
  return `${day} ${two(date.getUTCHours())}:${two(date.getUTCMinutes())}:${two(date.getUTCSeconds())}`;
}

import { readInt64AsNumber } from './FrameReader';

const HEAD = 12;

/** A small chart inside one cell: a day's prices, cut into the sections of its trading sessions. */
export class ThumbNail {
  constructor(
    readonly value: number[],
    readonly secNum: number,
    readonly secCapacity: number,
  ) {}

  /** None when the cell's two sizes disagree. Both section numbers stand in the column's `fieldEx`. */
  static read(view: DataView, at: number, fieldEx: number): ThumbNail | null {
    const count = view.getUint16(at, true);
    if (view.getUint16(at + 2, true) !== count * 8) return null;
    if (at + HEAD + count * 8 > view.byteLength) return null;
    const value = Array.from({ length: count }, (_, index) =>
      readInt64AsNumber(view, at + HEAD + index * 8, true),
    );
    return new ThumbNail(value, (fieldEx >> 8) & 0xff, fieldEx >> 16);
  }

  toString(): string {
    return `[${this.value.length},${this.secNum},${this.secCapacity}]${this.value.join(', ')},`;
  }
}

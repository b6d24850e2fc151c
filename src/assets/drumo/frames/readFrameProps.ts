import { FieldType, mapRawFieldType } from '../fieldType';
import { decodeCharacter, decodeText } from './decodeText';
import { FrameReader, readInt64, readInt64AsNumber } from './FrameReader';
import type { PropCell, PropValue, TableProps } from './TableFrame';

/** Unlike the rest of a frame, the properties and the dictionary are big-endian; only the values are not. */
const BIG_ENDIAN = false;
const PRICE_UNIT = 100_000_000;

export function readFrameProps(reader: FrameReader): TableProps {
  const count = reader.readInt(BIG_ENDIAN);
  if (reader.readBoolean()) {
    const values = new Map<string, (PropCell & { date: number })[]>();
    for (let left = count; left > 0; left -= 1) {
      const name = reader.readString(BIG_ENDIAN);
      const type = mapRawFieldType(reader.readShort(BIG_ENDIAN));
      const days: (PropCell & { date: number })[] = [];
      for (let day = reader.readUInt(BIG_ENDIAN); day > 0; day -= 1) {
        const date = reader.readInt(BIG_ENDIAN);
        days.push({ date, ...readPropCell(reader, type) });
      }
      values.set(name, days);
    }
    return { kind: 'multiDay', values };
  }
  const values = new Map<string, PropCell>();
  for (let left = count; left > 0; left -= 1) {
    const name = reader.readString(BIG_ENDIAN);
    values.set(name, readPropCell(reader, mapRawFieldType(reader.readShort(BIG_ENDIAN))));
  }
  return { kind: 'singleDay', values };
}

export function readDictionary(reader: FrameReader): Map<number, string> {
  const texts = new Map<number, string>();
  for (let left = reader.readInt(BIG_ENDIAN); left > 0; left -= 1) {
    const key = Number(reader.readBigInt(BIG_ENDIAN));
    texts.set(key, reader.readFixedString(reader.readInt(BIG_ENDIAN)));
  }
  return texts;
}

function readPropCell(reader: FrameReader, type: FieldType): PropCell {
  const flag = reader.readInt(BIG_ENDIAN);
  const value = new DataView(reader.readBuffer(reader.readInt(BIG_ENDIAN)));
  return { value: decodeValue(type, value), flag, type };
}

function decodeValue(type: FieldType, value: DataView<ArrayBuffer>): PropValue {
  const size = value.byteLength;
  if (type === FieldType.kString) return decodeText(new Uint8Array(value.buffer), 0, size);
  if (type === FieldType.kFixedChar) return size < 1 ? '' : decodeCharacter(value.getUint8(0));
  if (type === FieldType.kInt) return size < 4 ? null : value.getUint32(0, true);
  if (type === FieldType.kTimeScale)
    return Array.from({ length: Math.floor(size / 8) }, (_, index) => readInt64(value, index * 8, true));
  if (size < 8) return null;
  if (type === FieldType.kDouble) return value.getFloat64(0, true);
  if (type === FieldType.KPrice64) return readInt64AsNumber(value, 0, true) / PRICE_UNIT;
  if (type === FieldType.kLong || type === FieldType.kLTCTime) return readInt64(value, 0, true);
  return null;
}

import { errorText } from '../errorText';
import { mapRawFieldType } from '../fieldType';
import { createScopeLogger } from '../logging/createScopeLogger';
import type { SerializedField } from '../SerializedTableFrame';
import { FrameReader } from './FrameReader';
import { isSameBytes } from './isSameBytes';
import { layoutFault } from './layoutFault';
import { readDictionary, readFrameProps } from './readFrameProps';
import type { TableFrame, TableProps } from './TableFrame';

const MAGIC = 0xcd5678ef;
const FIELD_NAME_BYTES = 48;
const FIELD_BYTES = 71;

const MOST_KNOWN = 20;
const knownFields: { bytes: Uint8Array; fields: SerializedField[] }[] = [];

/** Bytes from which on a table stays in the payload's memory: new memory costs ten times as much as moving it there. */
const LARGE = 65_536;

/** Above this, a code says that the bytes themselves can't be read: nothing behind them can be trusted either. */
export const UNREADABLE_FRAMES = 100_000;
const WRONG_MAGIC = 100_001;
const TOO_LONG = 100_002;
const DAMAGED = 100_003;

export interface FrameResult {
  /** From the frame's first byte to the next frame's. */
  totalLength: number;
  subId: number;
  /** Absent when the frame is an error. */
  frame?: TableFrame;
  errorCode: number;
  errorMessage: string;
}

const log = createScopeLogger('Drumo.TableDeserialize');

/**
 * Reads the frame at `offset` of what the codec unpacked, where frames are read in order and once: the last one may take
 * over the payload's memory. Never throws: a damaged frame is an error of its own.
 */
export function deserializeTableFrame(payload: Uint8Array<ArrayBuffer>, offset: number): FrameResult {
  const fail = (totalLength: number, errorCode: number, errorMessage: string, subId = 0): FrameResult => ({
    totalLength,
    subId,
    errorCode,
    errorMessage,
  });
  let totalLength = 0;
  try {
    const magicCode = magicAt(payload, offset);
    if (magicCode !== MAGIC) {
      log.warn('deserialize magic code mismatch', { magicCode, offset });
      return fail(0, WRONG_MAGIC, 'magicCode error');
    }
    totalLength = new FrameReader(payload, offset + 4).readUInt();
    const end = offset + totalLength;
    if (end > payload.length) {
      log.warn('deserialize length exceeds buffer', { totalLength, bufferBytes: payload.length, offset });
      return fail(totalLength, TOO_LONG, 'total_len too big');
    }
    if (end < payload.length && magicAt(payload, end) !== MAGIC) {
      throw new RangeError('No frame follows where this one ends');
    }
    // The fields end with their frame: a wrong size can't reach into the next one.
    const reader = new FrameReader(payload.subarray(0, end), offset + 8);
    const subId = reader.readUInt();
    const errorCode = reader.readUInt();
    if (errorCode !== 0) {
      const errorMessage = reader.readString();
      log.error('deserialize response error', { subId, errorCode, errorMessage, offset });
      return fail(totalLength, errorCode, errorMessage, subId);
    }
    const frame = readTable(reader, end === payload.length);
    const fault = layoutFault(frame);
    if (fault) throw new RangeError(fault);
    return { totalLength, subId, frame, errorCode: 0, errorMessage: '' };
  } catch (error) {
    log.warn('deserialize damaged frame', { totalLength, offset, errorMessage: errorText(error) });
    return fail(totalLength, DAMAGED, 'frame damaged');
  }
}

const magicAt = (payload: Uint8Array<ArrayBuffer>, offset: number) =>
  payload.length - offset < 4 ? 0 : new FrameReader(payload, offset).readUInt();

function readTable(reader: FrameReader, isLast: boolean): TableFrame {
  const queryTime = reader.readUShort();
  const totalRecords = reader.readUInt();
  const rowBegin = reader.readUInt();
  const contentType = reader.readUint8();
  const fieldCount = reader.readUInt();
  const recordSize = reader.readUInt();
  const flagStartOffset = reader.readUInt();
  const totalFlagSize = reader.readUInt();
  const hasVField = reader.readBoolean();
  const fields = readFields(reader, fieldCount);
  const recordCount = reader.readUInt();
  const appendChangeRows = reader.readInt();
  const dataSize = reader.readUInt();
  const vDataSize = reader.readUInt();
  const data = reader.readBytes(dataSize + vDataSize);
  const props: TableProps = reader.readUInt() > 0 ? readFrameProps(reader) : { kind: 'none' };
  const dict = reader.readUInt() > 0 ? readDictionary(reader) : undefined;
  const dataBuffer = isLast && data.length >= LARGE ? moveToFront(data) : data.slice().buffer;
  return {
    queryTime,
    totalRecords,
    rowBegin,
    contentType,
    appendChangeRows,
    meta: { recordSize, flagStartOffset, totalFlagSize, hasVField, fields },
    resultSet: { dataBuffer, recordCount, recordSize, dataSize, vDataSize },
    props,
    dict,
  };
}

function moveToFront(data: Uint8Array<ArrayBuffer>): ArrayBuffer {
  new Uint8Array(data.buffer).set(data);
  return data.buffer;
}

/** A subscription's tables have the same columns twice a second: their descriptions are read once. */
function readFields(reader: FrameReader, count: number): SerializedField[] {
  const bytes = reader.readBytes(count * FIELD_BYTES);
  const known = knownFields.find(
    (other) => other.bytes.length === bytes.length && isSameBytes(other.bytes, bytes, 0, bytes.length),
  );
  if (known) return known.fields;
  const own = new FrameReader(bytes.slice());
  const fields = Array.from({ length: count }, () => readField(own));
  knownFields.unshift({ bytes: bytes.slice(), fields });
  knownFields.length = Math.min(knownFields.length, MOST_KNOWN);
  return fields;
}

function readField(reader: FrameReader): SerializedField {
  const name = reader.readFixedString(FIELD_NAME_BYTES);
  const rawFieldType = reader.readUShort();
  return {
    name,
    fieldType: mapRawFieldType(rawFieldType),
    rawFieldType,
    fieldWidth: reader.readUInt(),
    fieldEx: reader.readUInt(),
    fieldFlag: reader.readUInt(),
    dataOffset: reader.readUInt(),
    cellFlagOffset: reader.readUInt(),
    fieldHasCellFlag: reader.readBoolean(),
  };
}

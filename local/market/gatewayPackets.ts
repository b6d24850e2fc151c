export const Message = { handshake: 1, heartbeat: 2, rpc: 0x81, flow: 0x83 } as const;
export const Kind = { request: 1, answer: 2, flow: 3, error: 5 } as const;
/** The message travels on a sequence channel; its sender waits for an answer with the same serial number. */
export const Flag = { sequence: 0x04000000, wantsAnswer: 0x02000000 } as const;

const START = 0xb0;
const VERSION = 0x10;
const END = 0xe0;
const HEAD = 16;
const RPC_HEAD = 32;

export interface Packet {
  message: number;
  kind: number;
  serial: number;
  body: Buffer;
  /** For RPC messages only. */
  flags?: number;
  command?: number;
  attributes?: Record<string, string>;
}

/** CRC-16/CCITT-FALSE. */
export function checkSum(bytes: Uint8Array): number {
  let sum = 0xffff;
  for (const byte of bytes) {
    sum ^= byte << 8;
    for (let bit = 0; bit < 8; bit++) sum = (sum & 0x8000 ? (sum << 1) ^ 0x1021 : sum << 1) & 0xffff;
  }
  return sum;
}

export function writePacket(packet: Packet): Buffer {
  const parts = [Buffer.alloc(HEAD), ...rpcHead(packet), packet.body, Buffer.of(END)];
  const bytes = Buffer.concat(parts);
  const unnamed = packet.attributes?.['SYS.RESNAME'] === undefined ? 1 : 0;
  Buffer.of(START, VERSION, 1, packet.message, packet.kind, unnamed).copy(bytes);
  bytes.writeUInt32BE(bytes.length, 6);
  bytes.writeUInt32BE(packet.serial, 10);
  bytes.writeUInt16BE(checkSum(bytes.subarray(0, 14)), 14);
  return bytes;
}

function rpcHead({ message, flags = 0, command = 0, attributes = {} }: Packet): Buffer[] {
  if (message !== Message.rpc) return [];
  const entries = Object.entries(attributes);
  const block = entries.length > 0 ? [uint16(entries.length), ...entries.flat().map(string)] : [];
  const head = Buffer.alloc(RPC_HEAD - HEAD);
  head.writeUInt32BE(flags, 0);
  head.writeUInt16BE(command, 12);
  head.writeUInt16BE(Buffer.concat(block).length, 14);
  return [head, ...block];
}

/** Throws on anything that isn't one whole, sound packet: a client that sends such a thing has a fault to show. */
export function readPacket(bytes: Buffer): Packet {
  if (bytes.length < HEAD + 1 || bytes[0] !== START || bytes[bytes.length - 1] !== END)
    throw new Error('no packet');
  if (bytes.readUInt16BE(14) !== checkSum(bytes.subarray(0, 14))) throw new Error('wrong check sum');
  if (bytes.readUInt32BE(6) !== bytes.length) throw new Error('wrong length');
  const packet = { message: bytes[3], kind: bytes[4], serial: bytes.readUInt32BE(10) };
  if (packet.message !== Message.rpc) return { ...packet, body: bytes.subarray(HEAD, -1) };

  const blockLength = bytes.readUInt16BE(30);
  const block = new Fields(bytes.subarray(RPC_HEAD, RPC_HEAD + blockLength));
  const attributes: Record<string, string> = {};
  for (let count = blockLength > 0 ? block.uint16() : 0; count > 0; count--)
    attributes[block.string()] = block.string();
  return {
    ...packet,
    flags: bytes.readUInt32BE(16),
    command: bytes.readUInt16BE(28),
    attributes,
    body: bytes.subarray(RPC_HEAD + blockLength, -1),
  };
}

/** Reads a body field by field; reading past its end throws. */
export class Fields {
  private at = 0;
  constructor(private readonly bytes: Buffer) {}

  uint8 = () => this.bytes.readUInt8(this.move(1));
  uint16 = () => this.bytes.readUInt16BE(this.move(2));
  uint32 = () => this.bytes.readUInt32BE(this.move(4));
  string = () => {
    const length = this.uint16();
    const start = this.move(length);
    if (this.at > this.bytes.length) throw new Error('text cut short');
    return this.bytes.toString('utf8', start, this.at);
  };

  private move(width: number): number {
    const start = this.at;
    this.at += width;
    return start;
  }
}

export function uint16(value: number): Buffer {
  const bytes = Buffer.alloc(2);
  bytes.writeUInt16BE(value & 0xffff);
  return bytes;
}

export function uint32(value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32BE(value);
  return bytes;
}

/** Its length in bytes, then the text in UTF-8. */
export function string(text: string): Buffer {
  const bytes = Buffer.from(text);
  return Buffer.concat([uint16(bytes.length), bytes]);
}

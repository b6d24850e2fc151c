// Packets are put together here byte by byte, without the client's own reader and writer.

const ascii = (text: string) => Array.from(text, (character) => character.charCodeAt(0));
/**
 * Masking gives negative numbers in two's complement: -1009 becomes fc 0f.
 */
const u16 = (value: number) => [(value >> 8) & 0xff, value & 0xff];
const u32 = (value: number) => [...u16(value >>> 16), ...u16(value)];
/**
 * The length counts characters and `ascii` writes one number for each, so this fits only texts
 * whose characters take a single byte.
 */
const text = (value: string) => [...u16(value.length), ...ascii(value)];

/** CCITT-FALSE, half a byte at a time. */
function checksum(bytes: number[]): number {
  let crc = 0xffff;
  for (const nibble of bytes.flatMap((byte) => [byte >> 4, byte & 15])) {
    // The top four bits of the checksum, mixed with the nibble, are multiplied by the polynomial.
    // Plain multiplication can stand for XOR here: the bits of 0x1021 lie at 12, 5 and 0, so the
    // shifted copies of a four-bit number never overlap and nothing carries.
    crc = ((crc << 4) & 0xffff) ^ (((crc >> 12) ^ nibble) * 0x1021);
  }
  return crc;
}

/**
 * `rest` is everything between header and end byte; the 17 added to its length are the 16 header
 * bytes and that end byte.
 */
function packet(messageType: number, packetType: number, psNo: number, rest: number[]): number[] {
  const header = [0xb0, 0x10, 1, messageType, packetType, 1, ...u32(rest.length + 17), ...u32(psNo)];
  return [...header, ...u16(checksum(header)), ...rest, 0xe0];
}

/**
 * The extension has 4 + 4 + 4 + 2 + 2 = 16 bytes before the attributes, as `RPC_EXTENSION_BYTES`
 * demands.
 */
const rpc = (packetType: number, psNo: number, commandId: number, attributes: number[], body: number[]) =>
  packet(0x81, packetType, psNo, [
    ...u32(0x02000000),
    ...u32(0),
    ...u32(0),
    ...u16(commandId),
    ...u16(attributes.length),
    ...attributes,
    ...body,
  ]);

const notice = (commandId: number, channel: string) =>
  rpc(1, 9, commandId, [...u16(1), ...text('SYS.RESNAME'), ...text('sys.notify')], [0, ...text(channel)]);

export const packets = {
  challenge: packet(1, 1, 1, [17, ...u16(1), ...u32(0xcafe)]),
  accepted: packet(1, 1, 2, [17, ...u16(3), ...u32(77)]),
  refused: (code: number, message: string) =>
    packet(1, 1, 2, [17, ...u16(4), ...u16(code), ...text(message)]),
  heartbeatAnswer: packet(2, 2, 1, []),
  answer: (psNo: number, body: string) => rpc(2, psNo, 0, [], ascii(body)),
  error: (psNo: number, code: number, message: string) =>
    rpc(5, psNo, 0, [], [...u16(code), ...text(message)]),
  channelOpened: (channel: string) => notice(101, channel),
  // A `length` above that of `data` announces more than this packet carries, as for a push that
  // arrives in pieces.
  push: (channel: string, data: string, length = data.length) =>
    packet(0x83, 3, 0, [...text(channel), 0, ...u32(length), ...ascii(data)]),
};

/** Stands in for the browser's WebSocket; the test plays the gateway behind it. */
export class FakeWebSocket {
  static sockets: FakeWebSocket[] = [];

  binaryType = 'blob';
  onopen?: () => void;
  onmessage?: (event: { data: ArrayBuffer | string }) => void;
  onerror?: () => void;
  onclose?: (event: { code: number; reason: string }) => void;
  closedWith: [code: number, reason: string] | undefined;
  readonly sent: Uint8Array[] = [];

  constructor(readonly url: string) {
    FakeWebSocket.sockets.push(this);
  }

  static latest(): FakeWebSocket {
    return FakeWebSocket.sockets[FakeWebSocket.sockets.length - 1];
  }

  send(data: Uint8Array): void {
    this.sent.push(data);
  }

  /**
   * Only notes the call. `onclose` doesn't fire by itself, so a test that needs the event has to
   * call it.
   */
  close(code: number, reason: string): void {
    this.closedWith = [code, reason];
  }

  /**
   * Delivers synchronously, one event per message, each with a buffer of its own.
   */
  receive(...messages: number[][]): void {
    for (const message of messages) this.onmessage?.({ data: Uint8Array.from(message).buffer });
  }

  logIn(): void {
    this.onopen?.();
    this.receive(packets.challenge, packets.accepted);
  }

  /** What the client has asked: serial number, and everything behind the header as text. */
  requests() {
    // Byte 3 is the message type, bytes 10 to 13 hold the serial number, and 32 is header plus
    // extension. Reading through `data.buffer` needs a packet that starts at offset 0 of its
    // buffer, as those of `encodePacket` do.
    return this.sent
      .filter((data) => data[3] === 0x81)
      .map((data) => ({
        psNo: new DataView(data.buffer).getUint32(10),
        text: String.fromCharCode(...data.subarray(32, -1)),
      }));
  }
}

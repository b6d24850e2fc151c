/*
 * Turns a message into the bytes of one packet, the counterpart of `decodePacket`. The extension
 * is built first, because the header announces the total length and its checksum covers that
 * number.
 */
import { ByteWriter } from './ByteWriter';
import {
  END_BYTE,
  HEADER_BYTES,
  MessageType,
  type RpcMessage,
  START_BYTE,
  type WireMessage,
} from './WireMessage';
import { calculateCRC16 } from './calculateCRC16';

const PROTOCOL_VERSION = 16;

export function encodePacket(message: WireMessage): Uint8Array<ArrayBuffer> {
  const extension = message.type === 'rpc' ? rpcExtension(message) : [];
  // The 1 is the end byte: a heartbeat without a body has 16 + 0 + 0 + 1 = 17 bytes.
  const length = HEADER_BYTES + extension.length + message.body.length + 1;
  const header = new ByteWriter()
    .wUChar(START_BYTE)
    .wUChar(message.type === 'handshake' ? message.version : PROTOCOL_VERSION)
    .wUChar(1)
    .wUChar(MessageType[message.type])
    .wUChar(message.packetType)
    .wUChar(message.autoRN)
    .wUInt(length)
    .wUInt(message.psNo);
  // Must come last: the checksum covers the 14 bytes written so far and fills bytes 14 and 15.
  header.wUShort(calculateCRC16(header.bytes, header.bytes.length));

  const packet = new Uint8Array(length);
  packet.set(header.bytes);
  packet.set(extension, HEADER_BYTES);
  packet.set(message.body, HEADER_BYTES + extension.length);
  packet[length - 1] = END_BYTE;
  return packet;
}

function rpcExtension({ transferId, commandId, attributes }: RpcMessage): number[] {
  const block = new ByteWriter();
  // Without attributes the block has no bytes at all, not even a count of 0.
  if (attributes.size > 0) block.wUShort(attributes.size);
  for (const [key, value] of attributes) block.wString(key).wString(value);

  // The eight bytes of the virtual connection's id stay 0: only gateways among themselves use them.
  const fixed = new ByteWriter().wUInt(transferId).wUInt(0).wUInt(0);
  fixed.wUShort(commandId).wUShort(block.bytes.length);
  return [...fixed.bytes, ...block.bytes];
}

import { ByteReader } from './ByteReader';
import {
  END_BYTE,
  type FlowMessage,
  HEADER_BYTES,
  type HandshakeMessage,
  MessageType,
  RPC_EXTENSION_BYTES,
  type RpcMessage,
  START_BYTE,
} from './WireMessage';
import { calculateCRC16 } from './calculateCRC16';
import { createGatewayLogger } from './createGatewayLogger';

const log = createGatewayLogger('StdWSParser', 'protocol');

/** A received message; `bodyLength` is what the packet announced, more than `body` holds when it was cut. */
type ReceivedMessage = (HandshakeMessage | RpcMessage | FlowMessage) & { bodyLength: number };

/**
 * Reads the one packet of a WebSocket message. Packets of a type that the client has no use for, answers to
 * heartbeats among them, are "ignored"; after a "rejected" one the stream can't be trusted any more.
 */
export function decodePacket(bytes: Uint8Array): ReceivedMessage | 'ignored' | 'rejected' {
  if (!isSoundFrame(bytes)) return 'rejected';

  const version = bytes[1];
  const messageType = bytes[3];
  const header = new ByteReader(bytes.subarray(4, HEADER_BYTES));
  const fields = { packetType: header.rUChar(), autoRN: header.rUChar() };
  const packetLength = header.rUInt();
  const psNo = header.rUInt();

  const bodyAfter = (headerBytes: number) => {
    const bodyLength = Math.max(0, packetLength - headerBytes - 1);
    const end = Math.min(headerBytes + bodyLength, bytes.length - 1);
    return { psNo, bodyLength, body: bytes.subarray(headerBytes, Math.max(headerBytes, end)) };
  };
  switch (messageType) {
    case MessageType.handshake:
      return { type: 'handshake', version, ...fields, ...bodyAfter(HEADER_BYTES) };
    case MessageType.flow:
      return { type: 'flow', ...fields, ...bodyAfter(HEADER_BYTES) };
    case MessageType.rpc: {
      const { attributesLength, ...extension } = readRpcExtension(bytes);
      const headerBytes = HEADER_BYTES + RPC_EXTENSION_BYTES + attributesLength;
      return { type: 'rpc', ...fields, ...extension, ...bodyAfter(headerBytes) };
    }
    default:
      return 'ignored';
  }
}

function isSoundFrame(bytes: Uint8Array): boolean {
  const packetBytes = bytes.length;
  if (packetBytes < HEADER_BYTES + 1) return false;
  if (bytes[0] !== START_BYTE) {
    log.error('invalid websocket packet start byte', { firstByte: bytes[0], packetBytes });
    return false;
  }
  const lastByte = bytes[packetBytes - 1];
  if (lastByte !== END_BYTE) {
    log.error('invalid websocket packet end byte', { lastByte, packetBytes });
    return false;
  }
  const expectedCrc = (bytes[14] << 8) | bytes[15];
  const actualCrc = calculateCRC16(bytes, 14);
  if (actualCrc !== expectedCrc) {
    log.error('websocket packet crc check failed', { expectedCrc, actualCrc, packetBytes });
    return false;
  }
  // A packet may be followed by another, but a byte slipped into it would shift every number behind.
  const declaredBytes = new ByteReader(bytes.subarray(6)).rUInt();
  if (declaredBytes < packetBytes && bytes[declaredBytes - 1] !== END_BYTE) {
    log.error('websocket packet length mismatch', { declaredBytes, packetBytes });
    return false;
  }
  return true;
}

function readRpcExtension(bytes: Uint8Array) {
  const fixed = new ByteReader(bytes.subarray(HEADER_BYTES, HEADER_BYTES + RPC_EXTENSION_BYTES));
  const transferId = fixed.rUInt();
  fixed.skip(8);
  const commandId = fixed.rUShort();
  const attributesLength = fixed.rUShort();

  const start = HEADER_BYTES + RPC_EXTENSION_BYTES;
  const block = new ByteReader(bytes.subarray(start, start + attributesLength));
  const attributes = new Map<string, string>();
  for (let count = block.rUShort(); count > 0; count--) attributes.set(block.rString(), block.rString());
  return { transferId, commandId, attributesLength, attributes };
}

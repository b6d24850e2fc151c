/** One packet travels per WebSocket message: header, for RPC an extension with attributes, body, end byte. */
export const START_BYTE = 0xb0;
export const END_BYTE = 0xe0;
export const HEADER_BYTES = 16;
/** Of the extension of an RPC packet, attributes not counted. */
export const RPC_EXTENSION_BYTES = 16;

export const MessageType = { handshake: 1, heartbeat: 2, rpc: 0x81, flow: 0x83 } as const;
export const PacketType = { request: 1, answer: 2, error: 5 } as const;

/** Bits of `transferId`. */
export const SequenceFlag = 0x04000000;
/** The sender waits for an answer with the same `psNo`. */
export const ASyncCBFlag = 0x02000000;
export const InterBoundFlag = 0x28000000;
export const ForwardFlag = 0x40000000;

interface PacketHeader {
  packetType: number;
  /** 0 when the packet names its target service, else 1. */
  autoRN: number;
  /** Serial number; an answer repeats that of its request. */
  psNo: number;
  body: Uint8Array;
}

/** The login, in both directions. */
export interface HandshakeMessage extends PacketHeader {
  type: 'handshake';
  version: number;
}

interface HeartbeatMessage extends PacketHeader {
  type: 'heartbeat';
}

/** Requests and answers, in both directions. */
export interface RpcMessage extends PacketHeader {
  type: 'rpc';
  transferId: number;
  commandId: number;
  attributes: Map<string, string>;
}

/** Data that the gateway pushes on a sequence channel. */
export interface FlowMessage extends PacketHeader {
  type: 'flow';
}

export type WireMessage = HandshakeMessage | HeartbeatMessage | RpcMessage | FlowMessage;

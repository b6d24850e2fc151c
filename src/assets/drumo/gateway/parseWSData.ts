import { ByteReader } from './ByteReader';
import { ByteWriter } from './ByteWriter';
import type { SessionCredentials } from './GatewayClient';
import { type FlowMessage, type HandshakeMessage, PacketType, type RpcMessage } from './WireMessage';
import { createGatewayLogger } from './createGatewayLogger';
import { decodePacket } from './decodePacket';
import { encodePacket } from './encodePacket';

const log = createGatewayLogger('StdWSParser', 'auth');

/** The steps of the login. The gateway begins; the client is silent until then. */
const Handshake = { challenge: 1, response: 2, accepted: 3, refused: 4 } as const;
/** The one version of the login that asks for the session key. */
const VERSION_WITH_KEY = 17;
const BAD_SESSION_KEY = -1009;

export type Received =
  | { type: 'ignored' }
  /** The bytes are no packet: nothing that follows on this socket can be trusted. */
  | { type: 'rejected' }
  /** To be sent back at once. */
  | { type: 'reply'; packet: Uint8Array<ArrayBuffer> }
  | { type: 'authenticated' }
  | { type: 'refused'; errorCode: number; errorMessage: string }
  | (RpcMessage & { bodyLength: number })
  | (FlowMessage & { bodyLength: number });

/** Reads one WebSocket message and works out the client's side of the login. */
export function parseWSData(bytes: Uint8Array, getSessionKey: () => SessionCredentials): Received {
  const message = decodePacket(bytes);
  if (typeof message === 'string') return { type: message };
  return message.type === 'handshake' ? answerHandshake(message, getSessionKey) : message;
}

function answerHandshake(message: HandshakeMessage, getSessionKey: () => SessionCredentials): Received {
  const body = new ByteReader(message.body);
  const version = body.rUChar();
  switch (body.rUShort()) {
    case Handshake.challenge: {
      const response = new ByteWriter().wUChar(version).wUShort(Handshake.response).wUInt(body.rUInt());
      if (version === VERSION_WITH_KEY) {
        const { SessionKey, KeyType } = getSessionKey();
        response.wString(SessionKey).wUShort(KeyType);
      }
      const answer = { ...message, packetType: PacketType.answer, body: Uint8Array.from(response.bytes) };
      return { type: 'reply', packet: encodePacket(answer) };
    }
    case Handshake.accepted:
      return { type: 'authenticated' };
    case Handshake.refused: {
      const errorCode = body.rShort();
      const errorMessage = body.rString();
      log.warn('websocket handshake auth failed', { errorCode, errorMessage });
      // With any other code the gateway may still let the client in, or close the socket itself.
      return errorCode === BAD_SESSION_KEY
        ? { type: 'refused', errorCode, errorMessage }
        : { type: 'ignored' };
    }
    default:
      return { type: 'ignored' };
  }
}

/*
 * Checks the packet format against fixed hex strings, so that an error made alike in writing and
 * reading still shows. Written packets are compared as a whole; received ones go through
 * `parseWSData`, which covers frame checks and login together.
 */
import { describe, expect, it, vi } from 'vitest';
import { PacketType } from './WireMessage';
import { encodePacket } from './encodePacket';
import { type Received, parseWSData } from './parseWSData';

/**
 * Spaces are dropped, so the strings can be grouped by field. `match` returns null for an empty
 * text, hence the empty list.
 */
const bytes = (hex: string) =>
  Uint8Array.from(hex.replace(/\s/g, '').match(/../g) ?? [], (byte) => parseInt(byte, 16));
const hex = (data: Uint8Array) => Array.from(data, (byte) => byte.toString(16).padStart(2, '0')).join('');
/**
 * The euro sign takes three bytes in UTF-8, so the key is announced with length 5, not 3.
 */
const parse = (data: Uint8Array) => parseWSData(data, () => ({ SessionKey: 'k€y', KeyType: 1 }));

const HEARTBEAT = 'b0100102010100000011000000012a12e0';
/**
 * The body holds version 0x11 (17, the one that asks for the key), step 1 and the number that the
 * answer must repeat.
 */
const CHALLENGE = 'b01001010101000000180000000 79a52 11 0001 deadbeef e0';

describe('encodePacket', () => {
  it('writes a heartbeat', () => {
    const { request } = PacketType;
    const packet = encodePacket({
      type: 'heartbeat',
      packetType: request,
      autoRN: 1,
      psNo: 1,
      body: bytes(''),
    });
    expect(hex(packet)).toBe(HEARTBEAT);
  });

  it('writes a request with its attributes', () => {
    const packet = encodePacket({
      type: 'rpc',
      packetType: PacketType.request,
      autoRN: 0,
      psNo: 2,
      transferId: 0x68000000,
      commandId: 1,
      attributes: new Map([['SYS.RESNAME', 'ws.server']]),
      body: bytes('0005 71756f7465'),
    });
    // The length 0x42 is 66: 16 header, 16 extension, 26 attribute and 7 body bytes, and the end
    // byte.
    expect(hex(packet)).toBe(
      'b010018101000000004200000002fbe2' +
        '6800000000000000000000000001001a' +
        '0001000b5359532e5245534e414d45000977732e736572766572' +
        '000571756f7465e0',
    );
  });
});

describe('parseWSData', () => {
  it.each([
    ['with the key', CHALLENGE, 'b0100101020100000021000000078f0f110002deadbeef00056be282ac790001e0'],
    [
      'without it for an older gateway',
      'b0100101010100000018000000079a52100001deadbeefe0',
      'b0100101020100000018000000072b9d100002deadbeefe0',
    ],
  ])('answers the challenge %s', (_name, challenge, answer) => {
    const received = parse(bytes(challenge));
    expect(received.type === 'reply' && hex(received.packet)).toBe(answer);
  });

  // The byte too many leaves 25 bytes where 24 are declared, and byte 23 is then no end byte. With
  // two packets byte 23 still is one, so the first is read and the rest left alone.
  it.each<[string, string, Received['type']]>([
    ['16 bytes', HEARTBEAT.slice(2), 'rejected'],
    ['another start byte', HEARTBEAT.replace(/^b0/, 'b1'), 'rejected'],
    ['another end byte', HEARTBEAT.replace(/e0$/, 'e1'), 'rejected'],
    ['a header that its checksum does not fit', HEARTBEAT.replace('00000001', '00000002'), 'rejected'],
    ['a body with a byte too many', CHALLENGE.replace('0001 ', '0001 00'), 'rejected'],
    ['the answer to a heartbeat', HEARTBEAT, 'ignored'],
    ['two packets in one message, of which the first counts', CHALLENGE + HEARTBEAT, 'reply'],
  ])('takes %s', (_name, packet, type) => {
    vi.spyOn(console, 'error').mockReturnValue();
    expect(parse(bytes(packet)).type).toBe(type);
  });
});

/** CRC-16/CCITT-FALSE: polynomial 0x1021, start value 0xFFFF, highest bit first. */
export function calculateCRC16(bytes: ArrayLike<number>, count: number): number {
  let crc = 0xffff;
  for (let index = 0; index < count; index++) {
    crc ^= bytes[index] << 8;
    for (let bit = 0; bit < 8; bit++) crc = crc & 0x8000 ? (crc << 1) ^ 0x1021 : crc << 1;
    crc &= 0xffff;
  }
  return crc;
}

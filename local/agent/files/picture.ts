import { crc32, deflateSync } from 'node:zlib';
import { pastDays } from '../../market/history';
import type { Security } from '../../market/securities';

const WIDTH = 960;
const HEIGHT = 540;
const DAYS = 60;
const [PAPER, RISING, FALLING, GRID] = [0xffffff, 0xd93a3a, 0x1f9e62, 0xe5e6eb];

function chunk(type: string, data: Buffer): Buffer {
  const named = Buffer.concat([Buffer.from(type), data]);
  const size = Buffer.alloc(4);
  size.writeUInt32BE(data.length);
  const check = Buffer.alloc(4);
  check.writeUInt32BE(crc32(named));
  return Buffer.concat([size, named, check]);
}

/** The candles of the last 60 trading days as a PNG picture. */
export function candlePicture(security: Security): Buffer {
  const days = pastDays(security).slice(-DAYS);
  const top = Math.max(...days.map(({ high }) => high));
  const bottom = Math.min(...days.map(({ low }) => low));
  const row = (price: number) => Math.round(30 + ((top - price) / (top - bottom)) * (HEIGHT - 60));
  // Each line begins with the number of its filter: none.
  const stride = 1 + 3 * WIDTH;
  const pixels = Buffer.alloc(stride * HEIGHT);
  const fill = (left: number, up: number, width: number, height: number, colour: number) => {
    for (let y = up; y < up + height; y++)
      for (let x = left; x < left + width; x++) pixels.writeUIntBE(colour, y * stride + 1 + 3 * x, 3);
  };
  fill(0, 0, WIDTH, HEIGHT, PAPER);
  for (let y = 30; y < HEIGHT; y += 120) fill(0, y, WIDTH, 1, GRID);
  days.forEach(({ open, close, high, low }, index) => {
    const colour = close >= open ? RISING : FALLING;
    const left = 24 + Math.round((index * (WIDTH - 48)) / DAYS);
    fill(left + 5, row(high), 2, row(low) - row(high) + 1, colour);
    fill(left, row(Math.max(open, close)), 12, Math.abs(row(open) - row(close)) + 1, colour);
  });
  const size = Buffer.alloc(13);
  size.writeUInt32BE(WIDTH, 0);
  size.writeUInt32BE(HEIGHT, 4);
  size.set([8, 2], 8);
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', size),
    chunk('IDAT', deflateSync(pixels)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

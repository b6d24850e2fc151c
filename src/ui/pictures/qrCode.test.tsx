// @vitest-environment jsdom
import jsQR from 'jsqr';
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { drawn } from '../drawn';
import { drawQrCode } from './drawQrCode';
import { QrCode } from './QrCode';

const TEXT = 'https://orvex.test/#/share?token=a%2Bb&from=林悦';
const SIDE = 400;

/** What a camera reads in a picture of these black boxes. */
function readBoxes(boxes: number[][]): string | undefined {
  const pixels = new Uint8ClampedArray(SIDE * SIDE * 4).fill(255);
  for (const [left, top, width, height] of boxes) {
    for (let y = Math.round(top); y < Math.round(top + height); y += 1) {
      for (let x = Math.round(left); x < Math.round(left + width); x += 1) {
        pixels.fill(0, (y * SIDE + x) * 4, (y * SIDE + x) * 4 + 3);
      }
    }
  }
  return jsQR(pixels, SIDE, SIDE)?.data;
}

it('shows a text that cameras read', async () => {
  const box = await drawn(<QrCode text={TEXT} label="Share" />);
  await vi.waitFor(async () => {
    await act(async () => undefined);
    expect(box.querySelector('path')).not.toBeNull();
  });
  const [left, top, width] = box.querySelector('svg')!.getAttribute('viewBox')!.split(' ').map(Number);
  const unit = SIDE / width;
  const runs = box
    .querySelector('path')!
    .getAttribute('d')!
    .matchAll(/M(\d+) (\d+)h(\d+)/g);
  const boxes = Array.from(runs, ([, x, y, length]) => [+x - left, +y - top, +length, 1]);
  expect(readBoxes(boxes.map((one) => one.map((value) => value * unit)))).toBe(TEXT);
});

it('draws it into a picture', async () => {
  const boxes: number[][] = [];
  const context = {
    fillRect: vi.fn(),
    beginPath: vi.fn(),
    rect: (...box: number[]) => boxes.push(box),
    fill: vi.fn(),
  };
  await drawQrCode(context as unknown as CanvasRenderingContext2D, TEXT, { x: 90, y: 70, size: 233 });
  expect(readBoxes(boxes)).toBe(TEXT);
  expect(Math.min(...boxes.map(([x]) => x))).toBe(90);
  expect(Math.max(...boxes.map(([, y, , height]) => y + height))).toBeCloseTo(303);
});

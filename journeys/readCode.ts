/*
 * Reads a QR code out of a picture that the page shows: the browser draws the picture's lower
 * square to a canvas, and jsQR decodes the pixels in the test's process.
 */
import jsQR from 'jsqr';
import type { Page } from 'playwright-core';

const SIDE = 600;

/** What a camera reads in the lower square of a picture on the page. */
export async function readCode(page: Page, picture: string): Promise<string | undefined> {
  const pixels = await page.locator(picture).evaluate(async (element, side) => {
    const image = element as HTMLImageElement;
    await image.decode();
    const canvas = Object.assign(document.createElement('canvas'), { width: side, height: side });
    const context = canvas.getContext('2d')!;
    const { naturalWidth, naturalHeight } = image;
    // A picture 600 wide and 800 high gives 200: the square starts there and ends at the lower
    // edge.
    const top = naturalHeight - naturalWidth;
    context.drawImage(image, 0, top, naturalWidth, naturalWidth, 0, 0, side, side);
    const { data } = context.getImageData(0, 0, side, side);
    // One character per byte lets 600 × 600 × 4 = 1,440,000 values cross from the browser as a
    // single string.
    return Array.from(data, (code) => String.fromCharCode(code)).join('');
  }, SIDE);
  return jsQR(
    Uint8ClampedArray.from(pixels, (letter) => letter.charCodeAt(0)),
    SIDE,
    SIDE,
  )?.data;
}

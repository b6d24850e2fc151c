import { qrDrawing } from './qrDrawing';

interface QrPlace {
  x: number;
  y: number;
  /** Pixels on each side, with the rim. */
  size: number;
  /** White squares of the code around it. */
  rim?: number;
}

/** Draws a text as a QR code into a picture. */
export async function drawQrCode(
  context: CanvasRenderingContext2D,
  text: string,
  { x, y, size, rim = 0 }: QrPlace,
): Promise<void> {
  const code = await qrDrawing(text);
  const unit = size / (code.size + 2 * rim);
  context.fillStyle = '#fff';
  context.fillRect(x, y, size, size);
  // In one path: drawn one by one, squares that end within a pixel leave fine lines between them.
  context.beginPath();
  for (const run of code.runs) {
    context.rect(x + (run.x + rim) * unit, y + (run.y + rim) * unit, run.length * unit, unit);
  }
  context.fillStyle = '#000';
  context.fill();
}

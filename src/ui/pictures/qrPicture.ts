import { drawQrCode } from './drawQrCode';
import { QR_RIM } from './qrDrawing';

const SIZE = 720;

/** A text as a QR code on a picture of its own, to be kept. */
export async function qrPicture(text: string): Promise<HTMLCanvasElement> {
  const canvas = document.createElement('canvas');
  canvas.width = SIZE;
  canvas.height = SIZE;
  const context = canvas.getContext('2d');
  if (!context) throw new Error('No canvas');
  await drawQrCode(context, text, { x: 0, y: 0, size: SIZE, rim: QR_RIM });
  return canvas;
}

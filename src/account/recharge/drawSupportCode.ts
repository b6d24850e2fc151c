import { CUSTOMER_SERVICE_LINK } from '~/app/base/settings';
import { drawQrCode } from '~/ui/pictures/drawQrCode';

const SIZE = 720;

/** The code that leads to our customer service, as a picture to keep. */
export async function drawSupportCode(): Promise<HTMLCanvasElement> {
  const canvas = document.createElement('canvas');
  canvas.width = SIZE;
  canvas.height = SIZE;
  const context = canvas.getContext('2d');
  if (!context) throw new Error('No canvas');
  await drawQrCode(context, CUSTOMER_SERVICE_LINK, { x: 0, y: 0, size: SIZE, rim: 4 });
  return canvas;
}

import type { AppLanguage } from '~/i18n/normalizeLanguage';
import { drawQrCode } from '~/ui/pictures/drawQrCode';
import posterEn from './posterEn.svg';
import posterZh from './posterZh.svg';

/** The code's side in shorter sides of the picture, and how far it stands from the middle, in sides of its own. */
const LAYOUTS = {
  'zh-CN': { picture: posterZh, size: 0.3, right: 0.91, down: 0.91 },
  'en-US': { picture: posterEn, size: 0.26, right: 1.15, down: 1.05 },
};
/** The white rim around the code, and how round its corners are, in the code's sides. */
const RIM = 0.08;
const RADIUS = 0.08;

function loadPicture(address: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const picture = new Image();
    picture.crossOrigin = 'anonymous';
    picture.onload = () => resolve(picture);
    picture.onerror = () => reject(new Error('The poster’s picture failed to load'));
    picture.src = address;
  });
}

function fillRounded(context: CanvasRenderingContext2D, x: number, y: number, side: number, radius: number) {
  const [right, bottom] = [x + side, y + side];
  context.beginPath();
  context.moveTo(x + radius, y);
  context.lineTo(right - radius, y);
  context.quadraticCurveTo(right, y, right, y + radius);
  context.lineTo(right, bottom - radius);
  context.quadraticCurveTo(right, bottom, right - radius, bottom);
  context.lineTo(x + radius, bottom);
  context.quadraticCurveTo(x, bottom, x, bottom - radius);
  context.lineTo(x, y + radius);
  context.quadraticCurveTo(x, y, x + radius, y);
  context.fillStyle = '#fff';
  context.fill();
}

interface Poster {
  /** Where the code leads. */
  link: string;
  language: AppLanguage;
  /** Only the square in the middle. */
  isSquare?: boolean;
}

/** The picture with which users invite others, in its own pixels. */
export async function drawReferralPoster({
  link,
  language,
  isSquare = false,
}: Poster): Promise<HTMLCanvasElement> {
  const layout = LAYOUTS[language];
  const picture = await loadPicture(layout.picture);
  const { naturalWidth, naturalHeight } = picture;
  const shorter = Math.min(naturalWidth, naturalHeight);
  const [width, height] = isSquare ? [shorter, shorter] : [naturalWidth, naturalHeight];
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d');
  if (!context) throw new Error('Nothing can be drawn here');
  const [left, top] = [Math.floor((naturalWidth - width) / 2), Math.floor((naturalHeight - height) / 2)];
  context.drawImage(picture, left, top, width, height, 0, 0, width, height);

  const size = Math.floor(shorter * layout.size);
  const x = Math.floor(width / 2 - size / 2 + size * layout.right);
  const y = Math.floor(height / 2 - size / 2 + size * layout.down);
  const rim = Math.floor(size * RIM);
  fillRounded(context, x - rim, y - rim, size + 2 * rim, Math.floor(size * RADIUS));
  await drawQrCode(context, link, { x, y, size });
  return canvas;
}

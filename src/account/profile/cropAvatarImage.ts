import { toJpeg, whiteCanvas } from './pictureFile';

/** The side of the square in which one moves the picture, in CSS pixels. */
export const AVATAR_CROP_FRAME_SIZE = 280;
/** Sharp enough wherever portraits are shown. */
const PORTRAIT_PX = 512;

interface PictureSize {
  width: number;
  height: number;
}

/** How the picture lies in the frame: moved from its middle, in CSS pixels, and so many times as large as needed. */
export interface CropPlace {
  x: number;
  y: number;
  zoom: number;
}

const clamp = (value: number, most: number) => Math.min(most, Math.max(-most, value));

/** The same place without gaps between the picture and the frame. Pixels of the picture times `scale` are CSS pixels. */
export function fitPlace(
  { width, height }: PictureSize,
  { x, y, zoom }: CropPlace,
): CropPlace & { scale: number } {
  const size = AVATAR_CROP_FRAME_SIZE;
  const scale = Math.max(size / width, size / height) * zoom;
  const mostOf = (length: number) => Math.max(0, (length * scale - size) / 2);
  return { x: clamp(x, mostOf(width)), y: clamp(y, mostOf(height)), zoom, scale };
}

/** What the frame shows, as a file. */
export async function cropAvatarImage(image: HTMLImageElement, place: CropPlace): Promise<File> {
  const { naturalWidth: width, naturalHeight: height } = image;
  const { x, y, scale } = fitPlace({ width, height }, place);
  const side = AVATAR_CROP_FRAME_SIZE / scale;
  const { canvas, context } = whiteCanvas(PORTRAIT_PX, PORTRAIT_PX);
  const [left, top] = [(width - side) / 2 - x / scale, (height - side) / 2 - y / scale];
  context.drawImage(image, left, top, side, side, 0, 0, PORTRAIT_PX, PORTRAIT_PX);
  return toJpeg(canvas);
}

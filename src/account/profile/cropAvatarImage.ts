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

export function loadImageElement(src: string): Promise<HTMLImageElement> {
  const image = new Image();
  return new Promise((resolve, reject) => {
    image.onload = () => (image.naturalWidth ? resolve(image) : reject(new Error('The picture is empty')));
    image.onerror = () => reject(new Error('The picture could not be read'));
    image.src = src;
  });
}

/** What the frame shows, as a file. */
export function cropAvatarImage(image: HTMLImageElement, place: CropPlace): Promise<File> {
  const { naturalWidth: width, naturalHeight: height } = image;
  const { x, y, scale } = fitPlace({ width, height }, place);
  const side = AVATAR_CROP_FRAME_SIZE / scale;
  const canvas = document.createElement('canvas');
  canvas.width = PORTRAIT_PX;
  canvas.height = PORTRAIT_PX;
  const context = canvas.getContext('2d');
  if (!context) return Promise.reject(new Error('Nothing can be drawn'));
  // Portraits have no alpha: what is transparent is white.
  context.fillStyle = '#fff';
  context.fillRect(0, 0, PORTRAIT_PX, PORTRAIT_PX);
  context.imageSmoothingQuality = 'high';
  const [left, top] = [(width - side) / 2 - x / scale, (height - side) / 2 - y / scale];
  context.drawImage(image, left, top, side, side, 0, 0, PORTRAIT_PX, PORTRAIT_PX);
  return new Promise((resolve, reject) => {
    canvas.toBlob(
      (blob) =>
        blob
          ? resolve(new File([blob], 'avatar.jpg', { type: 'image/jpeg' }))
          : reject(new Error('The picture could not be written')),
      'image/jpeg',
      0.9,
    );
  });
}

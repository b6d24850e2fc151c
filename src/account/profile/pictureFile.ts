/** Longer sides show nothing more on a phone, and would take long to upload. */
const LONGEST_SIDE = 2000;

export function loadImageElement(src: string): Promise<HTMLImageElement> {
  const image = new Image();
  return new Promise((resolve, reject) => {
    image.onload = () => (image.naturalWidth ? resolve(image) : reject(new Error('The picture is empty')));
    image.onerror = () => reject(new Error('The picture could not be read'));
    image.src = src;
  });
}

/** What is transparent in a picture is white in a photo. */
export function whiteCanvas(width: number, height: number) {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d');
  if (!context) throw new Error('Nothing can be drawn');
  context.fillStyle = '#fff';
  context.fillRect(0, 0, width, height);
  context.imageSmoothingQuality = 'high';
  return { canvas, context };
}

export const toJpeg = (canvas: HTMLCanvasElement): Promise<File> =>
  new Promise((resolve, reject) => {
    const take = (blob: Blob | null) =>
      blob
        ? resolve(new File([blob], 'picture.jpg', { type: 'image/jpeg' }))
        : reject(new Error('The picture could not be written'));
    canvas.toBlob(take, 'image/jpeg', 0.9);
  });

/** A picture of any kind that the browser can show, as a file that services take. */
export async function pictureFile(src: string): Promise<File> {
  const image = await loadImageElement(src);
  const { naturalWidth, naturalHeight } = image;
  const shrink = Math.min(1, LONGEST_SIDE / Math.max(naturalWidth, naturalHeight));
  const [width, height] = [naturalWidth, naturalHeight].map((side) => Math.round(side * shrink));
  const { canvas, context } = whiteCanvas(width, height);
  context.drawImage(image, 0, 0, width, height);
  return toJpeg(canvas);
}

/** The phone takes covers of this size only. */
export const COVER_WIDTH = 1000;
export const COVER_HEIGHT = 800;
export const COVER_MAX_BYTES = 102_400;

const HEAD = 'data:image/jpeg;base64,';

/** Null where the browser writes no JPEG, or one that the phone would refuse. */
export function exportCanvasJpeg(canvas: HTMLCanvasElement, quality: number): string | null {
  const data = canvas.toDataURL('image/jpeg', quality);
  const bytes = ((data.length - HEAD.length) / 4) * 3;
  return data.startsWith(HEAD) && bytes <= COVER_MAX_BYTES ? data : null;
}

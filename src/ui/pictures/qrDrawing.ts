/** Dark squares side by side, in the code's own squares. */
interface QrRun {
  x: number;
  y: number;
  length: number;
}

export interface QrDrawing {
  /** Squares on each side, without the white rim. */
  size: number;
  runs: QrRun[];
}

/** Readers need that many white squares around a code. */
export const QR_RIM = 4;

/** What there is to draw of a QR code. */
export async function qrDrawing(text: string): Promise<QrDrawing> {
  const { create } = await import('qrcode');
  const { modules } = create(text, { errorCorrectionLevel: 'M' });
  const runs: QrRun[] = [];
  for (let y = 0; y < modules.size; y += 1) {
    for (let x = 0; x < modules.size; x += 1) {
      if (!modules.get(y, x)) continue;
      const start = x;
      while (x < modules.size && modules.get(y, x)) x += 1;
      runs.push({ x: start, y, length: x - start });
    }
  }
  return { size: modules.size, runs };
}

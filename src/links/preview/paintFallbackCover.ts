import { COVER_HEIGHT, COVER_WIDTH, exportCanvasJpeg } from './exportCanvasJpeg';

/** Whoever shares is waiting. */
const TIME_LIMIT_MS = 1500;
const LETTERS = '"PingFang SC", "Microsoft YaHei", sans-serif';

export function cleanCoverText(value: unknown, maxLength: number): string {
  if (typeof value !== 'string') return '';
  const text = value.replace(/\p{Cc}/gu, ' ').trim();
  return Array.from(text).slice(0, maxLength).join('');
}

/** Breaks between any two characters, as Chinese may. Gives how many lines there were. */
export function drawWrappedText(
  context: CanvasRenderingContext2D,
  text: string,
  {
    x,
    y,
    width,
    lineHeight,
    maxLines,
  }: { x: number; y: number; width: number; lineHeight: number; maxLines: number },
): number {
  const isTooWide = (line: string) => context.measureText(line).width > width;
  const lines = [''];
  for (const character of text) {
    const line = lines[lines.length - 1];
    if (line && isTooWide(line + character)) lines.push(character);
    else lines[lines.length - 1] += character;
  }
  const shown = lines.slice(0, maxLines);
  if (shown.length < lines.length) {
    let last = Array.from(shown[maxLines - 1]);
    while (last.length && isTooWide(`${last.join('')}…`)) last = last.slice(0, -1);
    shown[maxLines - 1] = `${last.join('')}…`;
  }
  shown.forEach((line, index) => context.fillText(line, x, y + index * lineHeight));
  return shown.length;
}

interface CoverTexts {
  name: string;
  description: string;
}

function paint(context: CanvasRenderingContext2D, { name, description }: CoverTexts): void {
  const fill = (colour: string | CanvasGradient, x: number, y: number, width: number, height: number) => {
    context.fillStyle = colour;
    context.fillRect(x, y, width, height);
  };
  const take = (font: string, colour: string) => {
    context.font = `${font} ${LETTERS}`;
    context.fillStyle = colour;
  };

  const ground = context.createLinearGradient(0, 0, COVER_WIDTH, COVER_HEIGHT);
  ground.addColorStop(0, '#091425');
  ground.addColorStop(1, '#152c4a');
  fill(ground, 0, 0, COVER_WIDTH, COVER_HEIGHT);
  context.fillStyle = 'rgba(28, 171, 211, 0.16)';
  context.beginPath();
  context.arc(895, 85, 270, 0, 2 * Math.PI);
  context.fill();

  fill('#39c7df', 72, 76, 10, 40);
  take('bold 30px', '#a7e7f2');
  context.fillText('ORVEX  ·  创意分享', 106, 108);
  take('bold 58px', '#ffffff');
  const lines = drawWrappedText(context, name, { x: 72, y: 235, width: 850, lineHeight: 78, maxLines: 4 });
  if (description) {
    const y = Math.max(468, 235 + 78 * lines + 55);
    const maxLines = Math.max(1, Math.floor((690 - y) / 50) + 1);
    take('32px', '#b7cbe0');
    drawWrappedText(context, description, { x: 74, y, width: 840, lineHeight: 50, maxLines });
  }

  fill('rgba(255, 255, 255, 0.2)', 72, 718, 856, 1);
  take('26px', '#8aaac7');
  context.fillText('Zolt Orvex', 74, 762);
}

/** A cover with the creative's name, for when no picture of itself can be taken; null without a name. */
export async function paintFallbackCover(texts: CoverTexts): Promise<string | null> {
  const name = cleanCoverText(texts.name, 120);
  const description = cleanCoverText(texts.description, 320);
  const end = performance.now() + TIME_LIMIT_MS;
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width: COVER_WIDTH, height: COVER_HEIGHT });
  const context = canvas.getContext('2d');
  if (!name || !context) return null;
  paint(context, { name, description });
  for (const quality of [0.82, 0.72, 0.62, 0.52]) {
    const cover = performance.now() < end ? exportCanvasJpeg(canvas, quality) : null;
    if (cover) return cover;
  }
  return null;
}

import { expect, it } from 'vitest';
import { cleanCoverText, drawWrappedText } from './paintFallbackCover';

it('takes control characters out of a text, then cuts it', () => {
  expect(cleanCoverText('\n基金\t定投 \u007f', 4)).toBe('基金 定');
  expect(cleanCoverText(undefined, 4)).toBe('');
});

it.each([
  ['一二三', '一二三'],
  ['一二三四五六七', '一二三|四五六|七'],
  ['一二三四五六七八九十', '一二三|四五六|七八…'],
])('breaks %s into lines', (text, lines) => {
  const drawn: string[] = [];
  const context = {
    measureText: (line: string) => ({ width: line.length * 10 }),
    fillText: (line: string, _x: number, y: number) => (drawn[y / 50] = line),
  } as unknown as CanvasRenderingContext2D;
  const count = drawWrappedText(context, text, { x: 0, y: 0, width: 30, lineHeight: 50, maxLines: 3 });
  expect(drawn.join('|')).toBe(lines);
  expect(count).toBe(drawn.length);
});

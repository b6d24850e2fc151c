import { readdirSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';

const styleSheets = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((path) =>
  path.endsWith('.css'),
);

it('names every layer, so that what lies above what is decided in one place', () => {
  const unnamed = styleSheets.flatMap((path) =>
    Array.from(readFileSync(`src/${path}`, 'utf8').matchAll(/z-index: *(\d+)/g))
      .filter(([, order]) => Number(order) > 2)
      .map(([rule]) => `${path}: ${rule}`),
  );
  expect(unnamed).toEqual([]);
});

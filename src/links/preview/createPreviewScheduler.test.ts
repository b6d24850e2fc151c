import { expect, it } from 'vitest';
import { createPreviewScheduler } from './createPreviewScheduler';

it('gives frames to the nearest previews, then to those that were seen last', () => {
  const { register } = createPreviewScheduler(2);
  const withFrame = new Set<string>();
  const previews = ['a', 'b', 'c', 'd'].map((name) =>
    register((isGranted) => (isGranted ? withFrame.add(name) : withFrame.delete(name))),
  );
  const [a, b, c, d] = previews;
  const holders = () => [...withFrame].sort().join('');
  const see = (preview: typeof a, distance: number) =>
    preview.update({ eligible: true, priority: () => distance, keepAlive: true });
  const leave = (preview: typeof a) => preview.update({ eligible: false, keepAlive: true });

  see(a, 300);
  see(b, 200);
  see(c, 100);
  expect(holders()).toBe('bc');
  leave(c);
  expect(holders()).toBe('ab');
  leave(a);
  leave(b);
  expect(holders()).toBe('ab');
  see(d, 900);
  expect(holders()).toBe('bd');
  // Nobody sees the page any more.
  for (const preview of previews) preview.update({ eligible: false });
  expect(holders()).toBe('');
});

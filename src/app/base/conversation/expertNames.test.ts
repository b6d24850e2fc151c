import { expect, it } from 'vitest';
import { stripBracketTag } from './expertNames';

it('drops one leading tag', () => {
  expect(['[a] [b] c', '[] c'].map(stripBracketTag)).toEqual(['[b] c', '[] c']);
});

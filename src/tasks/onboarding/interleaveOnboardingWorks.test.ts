import { expect, it } from 'vitest';
import { interleaveOnboardingWorks } from './interleaveOnboardingWorks';

const group = (typeCode: string, ...works: [displayText: string, variantId?: number][]) => ({
  type: { typeCode, typeName: typeCode },
  typeIndex: 1,
  works: works.map(([displayText, variantId = Number.NaN]) => ({
    displayText,
    variantId,
    variableId: Number.NaN,
    variantKey: displayText,
    workCode: '',
    mode: null,
    isRealtime: true,
  })),
});

it.each([
  ['the first kind first', 0, ['a', 'b', 'c', 'd']],
  ['the last kind first', 0.99, ['c', 'd', 'a', 'b']],
])('mixes the kinds of work, each in its own order: %s', (_name, chance, texts) => {
  const groups = [
    group('fund', ['a', 1], ['b']),
    group('stock', ['again', 1], ['c'], ['{技能：研报}'], ['d']),
  ];
  const mixed = interleaveOnboardingWorks(groups, () => chance);
  expect(mixed.map(({ displayText }) => displayText)).toEqual(texts);
});

import { expect, it } from 'vitest';
import { toExpert } from '~/chat/experts/expertRecords';
import { resolveActiveExpert } from './resolveActiveExpert';

const config = {
  name: 'stock',
  displayFields: {
    zh_CN: { name: '个股专家', identity: '研究员', link: [{ question: ' 茅台贵吗 ' }, { question: '' }] },
    en_US: { name: 'Stock expert' },
  },
};
const chosen = { canonicalName: 'meeting', alias: 'Mia' };

it.each([
  ['stock', 'en-US', { name: 'Stock expert', identity: '研究员', sampleQuestions: ['茅台贵吗'] }],
  ['stock', 'zh-CN', { name: '个股专家' }],
  ['meeting', 'zh-CN', { name: 'Mia', sampleQuestions: [] }],
  ['advisor', 'zh-CN', undefined],
  ['', 'zh-CN', undefined],
])('introduces "%s" in %s', (activeSubAgent, locale, profile) => {
  const experts = [toExpert(config, locale)];
  const expert = resolveActiveExpert({ experts, activeSubAgent, selectedExpertMeta: chosen, locale });
  if (profile) expect(expert).toMatchObject(profile);
  else expect(expert).toBeUndefined();
});

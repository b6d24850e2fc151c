import { expect, it } from 'vitest';
import { type ExpertConfig, toExpert } from '~/chat/experts/expertRecords';
import { resolveActiveExpert } from './resolveActiveExpert';

const config = {
  name: 'stock',
  displayFields: {
    zh_CN: { name: '个股专家', identity: '研究员', link: [{ question: ' 茅台贵吗 ' }, { question: '' }] },
    en_US: { name: 'Stock expert' },
  },
};
const half = {
  name: 'bond',
  displayFields: { zh_CN: { name: '债券专家', link: null }, en_US: null },
} as unknown as ExpertConfig;
const chosen = { canonicalName: 'meeting', alias: 'Mia' };

it.each([
  ['stock', 'en-US', { name: 'Stock expert', identity: '研究员', sampleQuestions: ['茅台贵吗'] }],
  ['stock', 'zh-CN', { name: '个股专家' }],
  ['bond', 'en-US', { name: '债券专家', sampleQuestions: [] }],
  ['meeting', 'zh-CN', { name: 'Mia', sampleQuestions: [] }],
  ['advisor', 'zh-CN', undefined],
  ['', 'zh-CN', undefined],
])('introduces "%s" in %s', (activeSubAgent, locale, profile) => {
  const experts = [config, half].map((one) => toExpert(one, locale));
  const expert = resolveActiveExpert({ experts, activeSubAgent, selectedExpertMeta: chosen, locale });
  if (profile) expect(expert).toMatchObject(profile);
  else expect(expert).toBeUndefined();
});

/*
 * Pins down how expert records become display values: rounding, the choice of language, dropped
 * entries and default words.
 */
import { expect, it } from 'vitest';
import { expertIntroText, toExpert, toExpertAgentConfig } from './expertRecords';

// The steps differ by language: English shortens from 1000, Chinese from 10,000. The fraction goes
// first, so 12345.6 becomes 12345 and then 1.2万.
it.each([
  [999, 'en-US', '999 uses'],
  [1000, 'en-US', '1.0k uses'],
  [9999, 'zh-CN', '9999次使用'],
  [12_345.6, 'zh-CN', '1.2万次使用'],
  [-5, 'zh-CN', '0次使用'],
])('says that an expert was used %d times (%s)', (usageCount, locale, words) => {
  expect(toExpert({ usageCount }, locale).usageCountText).toBe(words);
});

it('takes the other language, and leaves out what is not readable', () => {
  const link = [{ question: ' ' }, null, { question: ' Why? ', shareLink: 7 }, 'x'];
  const chinese = { name: '个股专家', nickName: null, expertise: '基本面', scenarios: [1, '财报'], link };
  const expert = toExpert({ displayFields: { zh_CN: chinese } } as never, 'en-US');
  expect(expert).toMatchObject({ name: '个股专家', alias: '', domains: [], scenarios: ['财报'] });
  expect(expert.sampleQuestions).toEqual([{ question: 'Why?', shareLink: '7' }]);
});

// With no description its place stays empty, hence the four line breaks in a row.
it('greets with what is known', () => {
  expect(expertIntroText({}, 'en-US')).toBe(
    'You are now chatting with Expert.\n\n\n\nTry asking a market, portfolio, or stock question to start.',
  );
  expect(toExpertAgentConfig({}, 'zh-CN').name).toBe('金融专家');
});

/*
 * Runs `translate` on the shared i18next instance, with lookups that end in the tables of
 * `loadTexts`. Each case of the table is asked in English and then again in Chinese, which leaves
 * the instance in Chinese; `beforeEach` sets it up in English again, so no case depends on the one
 * before.
 */
import i18next from 'i18next';
import { beforeEach, describe, expect, it } from 'vitest';
import { initTranslations, translate } from './translate';

describe('translate', () => {
  beforeEach(() => initTranslations('en-US'));

  // A row holds its name, the arguments for `translate`, then the Chinese and the English result.
  // Chinese is the fallback, so a text missing in English appears in Chinese, while one missing in
  // Chinese comes out as its key.
  it.each<[string, Parameters<typeof translate>, string, string]>([
    ['a plain key', ['work.addFile'], '添加文件', 'Add file'],
    ['a numeric id', [151548], '取消', 'Cancel'],
    ['no key', [undefined], '', ''],
    [
      'a key with dots and colons that nobody knows',
      ['a2a.tool_call.mcp:search'],
      'a2a.tool_call.mcp:search',
      'a2a.tool_call.mcp:search',
    ],
    ['a default text for an unknown key', ['no.such.key', 'Plain'], 'Plain', 'Plain'],
    ['a text that only Chinese has', ['a2a.tool_call.icon.pdf'], 'PDF 文件', 'PDF 文件'],
    ['a text that only English has', ['FactCheck'], 'FactCheck', 'FactCheck'],
    ['a text that is empty on purpose', ['meeting.calendar.loading'], '', ''],
    ['one of many', ['growthPlanStreakRewardLottery', { count: 1 }], '抽奖+1', '+1 draw'],
    ['several of many', ['growthPlanStreakRewardLottery', { count: 3 }], '抽奖+3', '+3 draws'],
    [
      'a placeholder',
      ['maxInputText', { QUESTION_MAX_LEN: 10000 }],
      '最多可输入10000个字符',
      'Up to 10000 characters can be entered',
    ],
    [
      'a placeholder without its value',
      ['maxInputText'],
      '最多可输入{{QUESTION_MAX_LEN}}个字符',
      'Up to {{QUESTION_MAX_LEN}} characters can be entered',
    ],
    [
      'a placeholder with an empty value',
      ['maxInputText', { QUESTION_MAX_LEN: null }],
      '最多可输入个字符',
      'Up to  characters can be entered',
    ],
  ])('gives %s', async (_name, call, zh, en) => {
    expect(translate(...call)).toBe(en);
    // The same arguments must now give the other language, without a new `initTranslations`.
    await i18next.changeLanguage('zh-CN');
    expect(translate(...call)).toBe(zh);
  });

  // `escapeValue: false` keeps the tags, and `skipOnVariables` keeps i18next from resolving
  // `$t(OK)` inside a value as a reference to another text.
  it('inserts markup as it stands', () => {
    expect(translate('maxInputText', { QUESTION_MAX_LEN: '<b>$t(OK)</b>' })).toContain('<b>$t(OK)</b>');
  });
});

/*
 * Checks that a message is translated at each look-up: the same code, read before and after a
 * change of language, must give different texts.
 */
import i18next from 'i18next';
import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { ERROR_MESSAGE_MAP } from './answerErrors';

it('translates an error when it is asked for', async () => {
  initTranslations('zh-CN');
  const chinese = ERROR_MESSAGE_MAP['5'];
  await i18next.changeLanguage('en-US');
  expect(ERROR_MESSAGE_MAP['5']).not.toBe(chinese);
  // This message takes another translated text as a parameter; braces left in it would show that
  // the parameter was not filled in.
  expect(ERROR_MESSAGE_MAP['5']).not.toContain('{{');
});

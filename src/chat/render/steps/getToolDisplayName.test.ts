/*
 * Checks the two texts that describe a tool call: the name of the tool, and what it was asked to
 * do. The rows set the language themselves, as the expected words depend on it.
 */
import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { getToolDisplayName } from './getToolDisplayName';
import { toolArgumentText } from './toolCall/toolArguments';

// An action without a translation falls back to the tool's name, and a name without one is shown
// as it is, like 'mcp:search'.
it.each([
  ['memory_tool', { action: 'search' }, '检索记忆'],
  ['memory_tool', { action: 'unheard-of' }, 'memory_tool'],
  ['specialist_agent', undefined, '专家代理'],
  ['mcp:search', undefined, 'mcp:search'],
])('names %s with %j', (name, args, text) => {
  initTranslations('zh-CN');
  expect(getToolDisplayName(name, args)).toBe(text);
});

// For get_skill, a file path turns the bare name into a sentence. The title given to fin_ner is
// passed over, so the third argument comes back.
it.each([
  ['get_skill', { name: 'brief', file_path: 'SKILL.md' }, 'Query brief related files'],
  ['get_skill', { name: 'brief' }, 'brief'],
  ['get_skill', { command: 'ls' }, 'ls'],
  ['task', { title: 'a' }, 'a'],
  ['execute_code', { purpose: 'b' }, 'b'],
  ['fin_ner', { title: 'a' }, 'as displayed'],
])('says what %s was asked to do: %j', (tool, args, text) => {
  initTranslations('en-US');
  expect(toolArgumentText(tool, args, 'as displayed')).toBe(text);
});

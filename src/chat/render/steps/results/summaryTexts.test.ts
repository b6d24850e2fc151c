/*
 * Runs the extractors by tool name against the forms that a result can take, including missing and
 * broken ones.
 */
import { expect, it } from 'vitest';
import { SUMMARY_TEXT_EXTRACTORS } from './summaryTexts';

/**
 * Wraps the content in two layers of JSON text, under the member that the reader in question looks
 * at.
 */
const reader = (member: string, content: string) => ({
  description: JSON.stringify({ mcp_tool_data: JSON.stringify({ [member]: { content } }) }),
});

// JSON that parses but lacks the expected member gives an empty text, while a description that
// can't be parsed comes back unchanged.
it.each([
  ['agent_summary_tool', 'a text', 'a text'],
  ['agent_summary_tool', { summary: { description: 'a' } }, 'a'],
  ['agent_summary_tool', null, ''],
  ['index_description', { description: '{"Result":"a"}' }, 'a'],
  ['index_description', { description: '{}' }, ''],
  ['index_description', { description: 'no JSON' }, 'no JSON'],
  ['smart_reader_chat', reader('data', 'a'), 'a'],
  ['smart_reader_chat', reader('response', 'a'), ''],
  ['smart_reader_chat', { description: '{"mcp_tool_data":"{"}' }, '{"mcp_tool_data":"{"}'],
  ['smart_reader_chat', { description: '{}' }, ''],
  ['multi_smart_reader_chat', [reader('response', 'a'), { description: 'b' }, {}], 'a\n\nb'],
  ['multi_smart_reader_chat', reader('response', 'a'), ''],
  ['generate_skill_content', ['a', 'b'], 'ab'],
  [
    'generate_skill_resources',
    { resources: [{ name: 'a.md', content: 'A' }, { name: 'b.md' }] },
    '# a.md\n\nA\n\n# b.md\n\n',
  ],
])('reads the summary of %s from %j', (tool, result, text) => {
  // An unknown tool name would give undefined here and fail, since each expected value is a
  // string.
  expect(SUMMARY_TEXT_EXTRACTORS.get(tool)?.(result)).toBe(text);
});

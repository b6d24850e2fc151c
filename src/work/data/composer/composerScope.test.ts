// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { resolveInlineTags } from './composerScope';
import { mergeProjectAgents } from './mergeProjectAgents';
import { toMessageFiles } from './toMessageFiles';

/**
 * s2 bears 回测 as its Chinese name and s3 as its English one, so the name is ambiguous across both
 * fields. s4 is found by name but switched off.
 */
const scope = {
  skills: [
    { skillId: 's1', nameCn: '财报速读' },
    { skillId: 's2', nameCn: '回测' },
    { skillId: 's3', nameEn: '回测' },
    { skillId: 's4', nameCn: '停用', enabled: false },
  ],
  fixedExpert: { id: 'orvex', sendName: 'Orvex' },
  experts: [{ id: 'macro', sendName: '宏观' }],
};

// Each row gives just the lists that aren't empty; the others are expected to be empty, and
// `valid` exactly when the row names no problem.
it.each([
  ['a skill of the project', '{技能：财报速读}看看', {}],
  ['a name that two skills bear', '{技能：回测}', { ambiguous: ['回测'] }],
  ['a skill that is off', '{技能：停用}', { unavailable: ['停用'] }],
  ['a member', '{@宏观}你好', {}],
  ['somebody else', '{@固收}你好', { unavailableExperts: ['固收'] }],
])('reads %s', (_name, text, problems) => {
  const none = { unavailable: [], ambiguous: [], unavailableExperts: [], ambiguousExperts: [] };
  expect(resolveInlineTags(text, scope)).toMatchObject({
    ...none,
    ...problems,
    valid: !Object.keys(problems).length,
  });
});

// The null makes no row but still counts as a position, so the empty member at index 2 gets
// `unknown:2`. Having no id, it is locked.
it('makes rows of members, also of those who lack ids', () => {
  const experts = [{ agent_id: 'a1', name: 'macro', display_name: '宏观策略师', icon_url: 'm.svg' }];
  const rows = mergeProjectAgents([{ capabilities: { agent_id: 'a1' } }, null, {}], experts);
  expect(rows).toMatchObject([
    { id: 'a1', name: '宏观策略师', sendName: 'macro', avatar: 'm.svg', locked: false },
    { id: '', name: '专家', rowKey: 'unknown:2', locked: true },
  ]);
});

// The number 7 and the string "7" both become the id "7", and A.CSV shows that the case of an
// extension doesn't matter.
it.each([
  [
    'a link and its type',
    { fileId: 7, fileName: 'A.CSV', fileLink: 'https://f/a' },
    ['https://f/a', 'text/csv'],
  ],
  [
    'an upload without a link',
    { fileId: '7', fileName: "a'b.pdf", sourceCategory: 'UPLOAD' },
    [expect.stringMatching(/^https:.*getFileStream\/a%27b\.pdf\?fileId=7$/), 'application/pdf'],
  ],
])('names %s', (_name, file, [url, type]) => {
  expect(toMessageFiles({ init: true, files: [{ file: file as object }] })).toMatchObject([
    { id: '7', url, type },
  ]);
});

// Id and name are there, so the link alone causes the error. The expected text is only the
// beginning of the message, as `toThrow` looks for a part.
it('refuses what has no address that a browser may follow', () => {
  const file = { fileId: '1', fileName: 'a.txt', fileLink: 'javascript:alert(1)' };
  expect(() => toMessageFiles({ init: true, file })).toThrow('文件缺少可发送的引用');
});

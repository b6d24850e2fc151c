// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { ProjectScope } from '~/chat/composer/pickers/ProjectScope';
import { EMPTY_CHAT_DOC } from '~/chat/engine/store/A2AState';
import { migrateComposerDraft, restoreChatDoc, submissionOf } from './ComposerDraft';
import { prepareMessage } from './prepareMessage';

const orvex = { id: 'orvex', sendName: 'Orvex' };
const macro = { id: 'macro', sendName: '宏观' };
const backtest = { skillId: 's', nameCn: '回测' };
const moutai = { code: '600519.SH', name: '贵州茅台' };
const scope: ProjectScope = {
  projectId: 'p',
  ready: true,
  skills: [backtest],
  primaryExpert: orvex,
  primaryExpertOptions: [orvex, macro],
};
const file = { fileId: '1', fileName: 'a.txt', fileLink: 'https://f/a.txt' };
const attached = { ...EMPTY_CHAT_DOC, files: [{ file }], fulfilled: true };
const draft = { text: '看看茅台', chatDoc: EMPTY_CHAT_DOC };
const chosen = { ...draft, selectedSkills: [backtest], selectedSecurities: [moutai] };

it.each([
  ['names who leads', draft, '{@Orvex}看看茅台'],
  ['names nobody twice', { ...draft, text: '{@Orvex}看看' }, '{@Orvex}看看'],
  ['puts the leader before another member', { ...draft, text: '{@宏观}看看' }, '{@Orvex}{@宏观}看看'],
])('%s', (_name, given, messageText) => {
  expect(prepareMessage(given, scope, true).messageText).toBe(messageText);
});

it.each([
  ['a text without end', { text: '长'.repeat(10_000) }, '正文过长'],
  ['a member beside a file', { text: '{@宏观}看', chatDoc: attached }, '不能同时使用'],
  ['somebody who isn’t a member', { text: '{@固收}看' }, '正文专家不可用'],
  ['a skill that isn’t there', { text: '{技能：画图}看' }, '正文技能不可用'],
  ['a file on its way', { chatDoc: { ...attached, isUpDataing: true } }, '文件尚未准备好'],
])('refuses %s', (_name, change, words) => {
  expect(() => prepareMessage({ ...draft, ...change }, scope, true)).toThrow(words);
});

it('puts what was chosen beside the text before it', () => {
  const given = { ...chosen, selectedExperts: [macro] };
  const { messageText } = prepareMessage(given, scope, false);
  expect(messageText).toBe('{@Orvex}{@宏观}{技能：回测}{股票：贵州茅台|600519.SH}看看茅台');
  expect(() => prepareMessage(given, { ...scope, skills: [] }, false)).toThrow('已变化');
  const partner = { activeSubAgent: 'fund', qaContextInfo: { name: '基金顾问' } };
  expect(prepareMessage({ ...draft, ...partner }, null, false).messageText).toBe('{@基金顾问}看看茅台');
});

it('takes what was chosen beside the text among the words, once', () => {
  const { text, ...rest } = migrateComposerDraft({ ...chosen, text: '用{技能：回测}看看' });
  expect(text).toBe('{股票：贵州茅台|600519.SH}用{技能：回测}看看');
  expect(rest).not.toHaveProperty('selectedSkills');
});

it('sends the same message again under the same id, and any other one under a new one', () => {
  const first = submissionOf(draft, [], '{@Orvex}看看茅台');
  const failed = { ...draft, submission: first };
  expect(submissionOf(failed, [], '{@Zolt}看看茅台')).toBe(first);
  for (const change of [{ text: '看看' }, { primaryExpertId: 'macro' }, { selectedExperts: [macro] }])
    expect(submissionOf({ ...failed, ...change }, [], '').clientMsgId).not.toBe(first.clientMsgId);
});

it('brings an upload that was left alone back as failed', () => {
  const doc = restoreChatDoc({ ...EMPTY_CHAT_DOC, files: [{ file, loading: true }], isUpDataing: true });
  expect(doc).toMatchObject({ error: true, loading: false, files: [{ error: true, loading: false }] });
  expect(() => prepareMessage({ ...draft, chatDoc: doc! }, scope, true)).toThrow('文件尚未准备好');
});

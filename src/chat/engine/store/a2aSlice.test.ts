// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { A2AState } from './A2AState';
import { a2aActions, createA2ASlice } from './a2aSlice';
import { createComposerModeLock } from '../conversation/composerModeLock';
import type { QAItem } from '../conversation/QAItem';

/**
 * The initial state, with its random `contextId`, is built once here, so separate `after` calls
 * can be compared.
 */
const reduce = createA2ASlice();
/**
 * Runs the actions from left to right, each on the state that the former one left.
 */
const after = (...actions: { type: string; payload?: unknown }[]): A2AState =>
  actions.reduce<A2AState>(reduce, reduce(undefined, { type: 'start' }));

const {
  appendQAItem,
  updateQAByIndex,
  updateStorage,
  setContextId,
  setOrvexConfigs,
  setSessionMode,
  setActiveSubAgent,
  upDataShareIdList,
  setChatDoc,
} = a2aActions;

// A given task id is replaced by a new one. With t0 to t11 already in the list, the thirteenth
// question refers to t2 to t11 and not to itself.
it('refers to the ten questions before the new one', () => {
  const first = after(appendQAItem({ question: 'a', taskId: 'given' }));
  expect(first.qaList[0]).toMatchObject({ questionIndex: 1, itemContextId: first.contextId });
  expect(first.qaList[0].taskId).not.toBe('given');
  expect(first.referenceTaskIds).toEqual([]);
  const twelve = Array.from({ length: 12 }, (_, index) => ({ taskId: `t${index}` }) as QAItem);
  const last = after(updateStorage(twelve), appendQAItem({ question: 'b' }));
  expect(last.referenceTaskIds).toEqual(twelve.slice(2).map(({ taskId }) => taskId));
});

// The second question has no file, so it inherits the first one's with `fileRecall` set to "0".
// The third carries `file.fileId` and keeps its own list.
it('takes over the files of the last question that had some, unless the new one brings its own', () => {
  const file = { fileId: 'f', fileSrc: '1', fileType: 'pdf', fileRecall: '1', fileName: 'a.pdf' };
  const own = { ...file, fileId: 'own' };
  const { qaList } = after(
    appendQAItem({ fileIds: [file] }),
    appendQAItem({ question: 'and now?' }),
    appendQAItem({ fileIds: [own], file: { fileId: 'own' } }),
  );
  expect(qaList.map(({ fileIds }) => fileIds)).toEqual([[file], [{ ...file, fileRecall: '0' }], [own]]);
});

// `toBe` compares identity: question "a" must remain the same object, or everything that draws it
// would see a change.
it('draws only the changed question anew', () => {
  const before = after(appendQAItem({ index: 'a' }), appendQAItem({ index: 'b' }));
  const { qaList } = reduce(before, updateQAByIndex({ index: 'b', taskState: 'working' }));
  expect(qaList[0]).toBe(before.qaList[0]);
  expect(qaList[1]).toMatchObject({ index: 'b', taskState: 'working' });
});

// The lock belongs to conversation "c". Neither a null lock, another chat mode, a session mode nor
// a sub-agent gets past it, and setting "c" again changes nothing. Only the move to "d" drops it.
it('keeps a locked composer in agent mode until another conversation begins', () => {
  const composerModeLock = createComposerModeLock('link-remake', 'c');
  const locked = after(
    setContextId('c'),
    setOrvexConfigs({ composerModeLock }),
    setOrvexConfigs({ chatMode: '0', composerModeLock: null }),
    setSessionMode('REASON'),
    setActiveSubAgent('meeting'),
    setContextId('c'),
  );
  const modes = {
    orvexConfigs: { chatMode: '12', composerModeLock },
    sessionMode: 'AGENT',
    activeSubAgent: null,
  };
  expect(locked).toMatchObject(modes);
  expect(reduce(locked, setContextId('d')).orvexConfigs.composerModeLock).toBeNull();
});

// Mode "12" is the agent mode and keeps everything, while "2" leaves it. The spaces around
// "meeting" are there to be trimmed.
it.each([
  ['2', { activeSubAgent: null, editingSkill: null, pendingPrompt: '' }],
  ['12', { activeSubAgent: 'meeting', editingSkill: { skillId: 's' }, pendingPrompt: 'Hello' }],
])('chat mode %s decides what the composer keeps', (chatMode, expected) => {
  const state = after(
    setActiveSubAgent('  meeting '),
    a2aActions.setEditingSkill({ skillId: 's' }),
    a2aActions.setPendingPrompt('Hello'),
    setOrvexConfigs({ chatMode }),
  );
  expect(state).toMatchObject(expected);
});

// The columns are the ids passed, the list before and the list after. A single id is switched on
// or off, and "x_1" and "x_2" go together as a pair. An array replaces the list, which is also how
// `chosen` gets in.
it.each([
  ['x_1', [], ['x_1', 'x_2']],
  ['x_2', ['a', 'x_1', 'x_2'], ['a']],
  ['a', ['b'], ['b', 'a']],
  ['a', ['a', 'b'], ['b']],
  [['a', 'b'], ['c'], ['a', 'b']],
])('sharing %s of %s gives %s', (ids, chosen, result) => {
  expect(after(upDataShareIdList(chosen), upDataShareIdList(ids)).shareQAIdList).toEqual(result);
});

// `orvexFileSource` marks the upload manager's state. With it, the former `init` and `files` are
// gone; without it, `file` survives a change of `loading`.
it('replaces the attachments as a whole only for the upload manager', () => {
  const file = { fileId: 'f' };
  expect(after(setChatDoc({ file }), setChatDoc({ loading: true })).chatDoc).toMatchObject({
    file,
    init: true,
  });
  const published = { file: null, loading: false, error: false, orvexFileSource: 1 };
  expect(after(setChatDoc({ file }), setChatDoc(published)).chatDoc).toEqual(published);
});

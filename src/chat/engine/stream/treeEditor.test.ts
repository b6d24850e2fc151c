/*
 * Checks the tree editor from three sides: what an accepted operation gives, that a refused one
 * throws and leaves the tree whole, and which parts keep their identity. The last matters because
 * unchanged parts are recognised by reference, not by content.
 */
import { expect, it } from 'vitest';
import { treeEditor } from './treeEditor';
import type { UIPatchOp } from '../protocol/UIState';

/**
 * Applies the operations in order with one editor, so later ones see the copies that earlier ones
 * made.
 */
const edit = (tree: unknown, ...operations: unknown[]) => {
  const editor = treeEditor(tree);
  operations.forEach((operation) => editor.apply(operation as UIPatchOp));
  return editor.root;
};

it.each([
  ['adds a member', { a: 1 }, { op: 'add', path: '/b', value: null }, { a: 1, b: null }],
  ['replaces by adding', { a: 1 }, { op: 'add', path: '/a', value: 2 }, { a: 2 }],
  ['adds into a list', { a: [1, 3] }, { op: 'add', path: '/a/1', value: 2 }, { a: [1, 2, 3] }],
  ['adds at the end', { a: [1] }, { op: 'add', path: '/a/-', value: 2 }, { a: [1, 2] }],
  ['removes', { a: [1, 2], b: 1 }, { op: 'remove', path: '/a/0' }, { a: [2], b: 1 }],
  ['replaces the root', { a: 1 }, { op: 'replace', path: '', value: { b: 1 } }, { b: 1 }],
  ['moves', { a: { x: 1 }, b: [] }, { op: 'move', from: '/a/x', path: '/b/0' }, { a: {}, b: [1] }],
  ['copies', { a: { x: 1 } }, { op: 'copy', from: '/a', path: '/b' }, { a: { x: 1 }, b: { x: 1 } }],
  [
    'reads escaped names',
    { 'a/b': { '~': 1 } },
    { op: 'replace', path: '/a~1b/~0', value: 2 },
    { 'a/b': { '~': 2 } },
  ],
  ['passes a test', { a: { x: [1] } }, { op: 'test', path: '/a', value: { x: [1] } }, { a: { x: [1] } }],
])('%s', (_name, tree, operation, result) => {
  expect(edit(tree, operation)).toEqual(result);
});

// The tree is compared after the throw, too. That matters most for the move to nowhere: its first
// half has already taken 1 out of the list when "/b" proves missing, so the old root must come
// back. The place "/a/3" fails because a list of two takes new members at 0 to 2 only.
it.each([
  ['an unknown operation', { op: 'append', path: '/a/-', value: 1 }],
  ['a missing value', { op: 'add', path: '/b' }],
  ['a missing origin', { op: 'move', path: '/b' }],
  ['a path that leads nowhere', { op: 'replace', path: '/b', value: 1 }],
  ['a parent that is a text', { op: 'add', path: '/t/x', value: 1 }],
  ['a place beyond the end', { op: 'add', path: '/a/3', value: 1 }],
  ['an index with a leading zero', { op: 'replace', path: '/a/00', value: 1 }],
  ['a failed test', { op: 'test', path: '/a/0', value: 2 }],
  ['a node that moves into itself', { op: 'move', from: '/a', path: '/a/0' }],
  ['a move to nowhere', { op: 'move', from: '/a/0', path: '/b/c' }],
  ['the removal of the root', { op: 'remove', path: '' }],
  ['a way into the prototype', { op: 'add', path: '/__proto__/x', value: 1 }],
])('refuses %s and leaves the tree as it was', (_name, operation) => {
  const editor = treeEditor({ a: [1, 2], t: 'text' });
  expect(() => editor.apply(operation as UIPatchOp)).toThrow();
  expect(editor.root).toEqual({ a: [1, 2], t: 'text' });
});

// After the copy, the list and "/copied" share one value. Adding 2 to the copy must therefore
// leave the list's items at [1]. The toBe checks ask for the same objects, which toEqual would not
// notice.
it('keeps what did not change, and never touches what it was given', () => {
  const value = { items: [1] };
  const tree = { still: { x: 1 }, grows: { list: [{ y: 1 }] } };
  const before = JSON.stringify(tree);
  const result = edit(
    tree,
    { op: 'add', path: '/grows/list/-', value },
    { op: 'copy', from: '/grows/list/1', path: '/copied' },
    { op: 'add', path: '/copied/items/-', value: 2 },
  ) as typeof tree;
  expect(result).toEqual({
    still: { x: 1 },
    grows: { list: [{ y: 1 }, { items: [1] }] },
    copied: { items: [1, 2] },
  });
  expect(result.still).toBe(tree.still);
  expect(result.grows.list[0]).toBe(tree.grows.list[0]);
  expect(JSON.stringify(tree)).toBe(before);
  expect(value).toEqual({ items: [1] });
});

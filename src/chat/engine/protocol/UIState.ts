import { isRecord, recordsOf } from '~/app/base/records/read';

/** One component of an answer, as the agent sent it. */
export interface UINode {
  /** Unique among its siblings; of two equal ones the later counts. */
  id: string;
  /** "A2A." and the name of an answer component. */
  componentName: string;
  /** Order among its siblings; without it 0. */
  sort?: number;
  properties?: Record<string, unknown>;
  children?: UINode[];
}

/** The answer of one question: a root node. The empty object stands for an answer that has not begun. */
export type UIState = Partial<UINode>;

/** One change to a tree (RFC 6902). `path` and `from` are JSON Pointers into the `UIState`. */
export interface UIPatchOp {
  op: 'add' | 'remove' | 'replace' | 'move' | 'copy' | 'test';
  path: string;
  value?: unknown;
  from?: string;
}

export const hasAnswerContent = (state: UIState | null | undefined): boolean => !!state?.children?.length;

/** A changed tree is always a new object, and so are the nodes above the change. */
const soundTrees = new WeakSet<object>();

function isSound(tree: UIState): boolean {
  const { children } = tree;
  if (!children || soundTrees.has(tree)) return true;
  const isFine = Array.isArray(children) && children.every((node) => isRecord(node) && isSound(node));
  if (isFine) soundTrees.add(tree);
  return isFine;
}

/** Without what is no node: everybody behind this walks through the tree unchecked. */
export const soundTree = <Tree extends UIState>(tree: Tree): Tree =>
  isSound(tree) ? tree : { ...tree, children: recordsOf(tree.children).map(soundTree) };

type NodeProperties = Record<string, unknown>;

/** Looks at the direct children only. */
export const getFirstComponentProps = (
  state: UIState | null | undefined,
  componentName: string,
): NodeProperties => state?.children?.find((node) => node.componentName === componentName)?.properties ?? {};

export function getLastComponentProps(
  state: UIState | null | undefined,
  componentName: string,
): NodeProperties {
  const nodes = state?.children?.filter((node) => node.componentName === componentName) ?? [];
  return nodes[nodes.length - 1]?.properties ?? {};
}

/** The words of an answer: its last text. */
export function lastAnswerText(state: UIState): string {
  const { text } = getLastComponentProps(state, 'A2A.Markdown');
  return Array.isArray(text) ? text.join('') : String(text ?? '');
}

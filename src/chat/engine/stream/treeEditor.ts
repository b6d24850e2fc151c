import type { UIPatchOp } from '../protocol/UIState';

type Container = unknown[] | Record<string, unknown>;

function refuse(reason: string): never {
  throw new Error(`Patch refused: ${reason}`);
}

const isContainer = (value: unknown): value is Container => typeof value === 'object' && value !== null;

const hasOwn = (container: Container, key: string): boolean =>
  Object.prototype.hasOwnProperty.call(container, key);

/** "/a~1b/0" gives "a/b" and "0" (RFC 6901). */
function pointerTokens(pointer: unknown): string[] {
  if (pointer === '') return [];
  if (typeof pointer !== 'string' || !pointer.startsWith('/'))
    return refuse(`not a pointer: ${String(pointer)}`);
  const tokens = pointer
    .slice(1)
    .split('/')
    .map((token) => (token.includes('~') ? token.replace(/~1/g, '/').replace(/~0/g, '~') : token));
  if (tokens.includes('__proto__')) refuse(`not a member: ${pointer}`);
  return tokens;
}

const isIndex = (token: string) => /^(0|[1-9]\d*)$/.test(token);

function child(container: unknown, token: string): unknown {
  const exists =
    isContainer(container) && (Array.isArray(container) ? isIndex(token) : true) && hasOwn(container, token);
  return exists ? (container as Record<string, unknown>)[token] : refuse(`nothing stands at "${token}"`);
}

function isEqual(one: unknown, other: unknown): boolean {
  if (!isContainer(one) || !isContainer(other)) return one === other;
  const keys = Object.keys(one);
  return (
    Array.isArray(one) === Array.isArray(other) &&
    keys.length === Object.keys(other).length &&
    keys.every((key) => hasOwn(other, key) && isEqual(child(one, key), child(other, key)))
  );
}

/**
 * Applies RFC 6902 operations to a tree without touching the tree it was given: only the containers on a changed path
 * are copied, and each of them once, however many operations follow. Everything else keeps its identity, so that the
 * unchanged parts of an answer need not be drawn again. An operation that doesn't fit throws and changes nothing.
 */
export function treeEditor(start: unknown) {
  let root = start;
  /** Copies made here, which nobody else holds yet. */
  let own = new WeakSet<object>();

  function writable<Kind extends Container>(container: Kind): Kind {
    if (own.has(container)) return container;
    const copy = (Array.isArray(container) ? container.slice() : { ...container }) as Kind;
    own.add(copy);
    return copy;
  }

  const valueAt = (tokens: string[]) => tokens.reduce(child, root);

  /** The container that holds the last token, ready to be changed. */
  function writableParent(tokens: string[]): Container {
    const path = tokens.slice(0, -1);
    if (!isContainer(valueAt(path))) refuse('the parent holds no members');
    let parent = writable(root as Record<string, unknown>);
    root = parent;
    for (const token of path) {
      const next = writable(parent[token] as Record<string, unknown>);
      parent[token] = next;
      parent = next;
    }
    return parent;
  }

  function setRoot(value: unknown): void {
    if (!isContainer(value) || Array.isArray(value)) refuse('the root must be a record');
    root = value;
  }

  function add(tokens: string[], value: unknown): void {
    if (tokens.length === 0) return setRoot(value);
    const key = tokens[tokens.length - 1];
    const parent = valueAt(tokens.slice(0, -1));
    if (!Array.isArray(parent)) {
      (writableParent(tokens) as Record<string, unknown>)[key] = value;
      return undefined;
    }
    const position = key === '-' ? parent.length : isIndex(key) ? Number(key) : -1;
    if (position < 0 || position > parent.length) refuse(`no place "${key}" in the list`);
    (writableParent(tokens) as unknown[]).splice(position, 0, value);
    return undefined;
  }

  function remove(tokens: string[]): unknown {
    if (tokens.length === 0) refuse('the root stays');
    const removed = valueAt(tokens);
    const parent = writableParent(tokens);
    const key = tokens[tokens.length - 1];
    if (Array.isArray(parent)) parent.splice(Number(key), 1);
    else delete parent[key];
    return removed;
  }

  function replace(tokens: string[], value: unknown): void {
    if (tokens.length === 0) return setRoot(value);
    valueAt(tokens);
    (writableParent(tokens) as Record<string, unknown>)[tokens[tokens.length - 1]] = value;
    return undefined;
  }

  function move(from: string[], to: string[]): void {
    if (to.length > from.length && from.every((token, place) => token === to[place])) {
      refuse('a node cannot move into itself');
    }
    // The second half may be refused after the first is done: then the old root must still be whole.
    const before = root;
    own = new WeakSet();
    try {
      add(to, remove(from));
    } catch (error) {
      root = before;
      own = new WeakSet();
      throw error;
    }
  }

  function copy(from: string[], to: string[]): void {
    const value = valueAt(from);
    // From now on two places hold the value: neither may change it in place.
    own = new WeakSet();
    add(to, value);
  }

  return {
    get root() {
      return root;
    },
    apply(operation: UIPatchOp): void {
      const path = pointerTokens(operation.path);
      const needsValue = ['add', 'replace', 'test'].includes(operation.op);
      if (needsValue && operation.value === undefined) refuse(`"${operation.op}" without a value`);
      switch (operation.op) {
        case 'add':
          return add(path, operation.value);
        case 'replace':
          return replace(path, operation.value);
        case 'remove':
          return void remove(path);
        case 'move':
          return move(pointerTokens(operation.from), path);
        case 'copy':
          return copy(pointerTokens(operation.from), path);
        case 'test':
          return isEqual(valueAt(path), operation.value) ? undefined : refuse('the test failed');
        default:
          return refuse(`unknown operation "${String(operation.op)}"`);
      }
    },
  };
}

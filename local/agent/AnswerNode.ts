import type { AnswerComponent, PatchOperation } from './protocol';

/** `id` is the beginning of every id below: panels of a whole conversation are told apart by them. */
export const emptyAnswer = (id: string): AnswerComponent => ({
  id,
  componentName: 'Root',
  sort: 0,
  properties: {},
  children: [],
});

/** A component while it is being written: every change of the tree is also noted as a patch operation. */
export class AnswerNode {
  private written = 0;

  constructor(
    readonly component: AnswerComponent,
    private readonly changes: PatchOperation[],
    private readonly path: () => string = () => '',
  ) {}

  add(name: string, properties: Record<string, unknown> = {}): AnswerNode {
    this.written += 1;
    const { id, children } = this.component;
    const child: AnswerComponent = {
      id: `${id}.${this.written}`,
      componentName: `A2A.${name}`,
      sort: this.written,
      properties,
      children: [],
    };
    // A copy: what follows must not slip into an operation that hasn't been sent yet.
    this.changes.push({ op: 'add', path: `${this.path()}/children/-`, value: structuredClone(child) });
    children.push(child);
    return new AnswerNode(child, this.changes, () => `${this.path()}/children/${children.indexOf(child)}`);
  }

  set(properties: Record<string, unknown>): void {
    for (const [name, value] of Object.entries(properties)) {
      const op = name in this.component.properties ? 'replace' : 'add';
      this.component.properties[name] = value;
      this.changes.push({ op, path: `${this.path()}/properties/${name}`, value: structuredClone(value) });
    }
  }

  /** Adds to a text that is kept as a list of pieces, so that its end costs no more to send than its beginning. */
  write(piece: string): void {
    (this.component.properties.text as string[]).push(piece);
    this.changes.push({ op: 'add', path: `${this.path()}/properties/text/-`, value: piece });
  }

  /** Takes a child away again. */
  remove(child: AnswerNode): void {
    const { children } = this.component;
    this.changes.push({ op: 'remove', path: child.path() });
    children.splice(children.indexOf(child.component), 1);
  }

  /** An answer within the answer, kept in one of the properties. */
  inner(property: string): AnswerNode {
    const tree = this.component.properties[property] as AnswerComponent;
    return new AnswerNode(tree, this.changes, () => `${this.path()}/properties/${property}`);
  }
}

import type { AnswerComponent, PatchOperation } from './protocol';

export const emptyAnswer = (): AnswerComponent => ({
  id: 'root',
  componentName: 'Root',
  sort: 0,
  properties: {},
  children: [],
});

/** A component while it is being written: every change of the tree is also noted as a patch operation. */
export class AnswerNode {
  private written = 0;

  constructor(
    private readonly component: AnswerComponent,
    private readonly changes: PatchOperation[],
    private readonly path: () => string = () => '',
  ) {}

  add(componentName: string, properties: Record<string, unknown> = {}): AnswerNode {
    this.written += 1;
    const { children } = this.component;
    const id = `${this.component.id === 'root' ? '' : `${this.component.id}-`}${this.written}`;
    const child = { id, componentName: `A2A.${componentName}`, sort: this.written, properties, children: [] };
    // The copy keeps what follows out of an operation that hasn't been sent yet.
    this.changes.push({ op: 'add', path: `${this.path()}/children/-`, value: structuredClone(child) });
    children.push(child);
    return new AnswerNode(child, this.changes, () => `${this.path()}/children/${children.indexOf(child)}`);
  }

  set(properties: Record<string, unknown>): void {
    for (const [name, value] of Object.entries(properties)) {
      this.component.properties[name] = value;
      const path = `${this.path()}/properties/${name}`;
      this.changes.push({ op: 'add', path, value: structuredClone(value) });
    }
  }

  /** Adds to a text that is kept as a list of pieces, so that a long one costs no more than a short one. */
  write(piece: string): void {
    (this.component.properties.text as string[]).push(piece);
    this.changes.push({ op: 'add', path: `${this.path()}/properties/text/-`, value: piece });
  }

  /** The children of this node go with it. */
  remove(parent: AnswerNode): void {
    this.changes.push({ op: 'remove', path: this.path() });
    parent.component.children.splice(parent.component.children.indexOf(this.component), 1);
  }
}

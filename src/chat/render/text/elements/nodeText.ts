import { isValidElement, type ReactNode } from 'react';

/** The words that an element shows, without their markup. */
export function nodeText(node: ReactNode): string {
  if (Array.isArray(node)) return node.map(nodeText).join('');
  if (isValidElement<{ children?: ReactNode }>(node)) return nodeText(node.props.children);
  return typeof node === 'string' || typeof node === 'number' ? String(node) : '';
}

import { isValidElement, type ReactNode } from 'react';

/** The words that an element shows, without their markup. */
export function elementText(node: ReactNode): string {
  if (Array.isArray(node)) return node.map(elementText).join('');
  if (isValidElement<{ children?: ReactNode }>(node)) return elementText(node.props.children);
  return typeof node === 'string' || typeof node === 'number' ? String(node) : '';
}

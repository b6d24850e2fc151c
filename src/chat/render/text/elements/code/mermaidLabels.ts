import { labelSource } from '@mermaid-js/core/text';

/*
 * Takes the place of a module of the diagram library that warns authors of odd labels. Its regular expressions look
 * behind, at which iOS before 16.4 refuses the whole script.
 */

type ReadLabel = (
  label: Parameters<typeof labelSource>[0],
  options: Parameters<typeof labelSource>[1],
  context: { config: Parameters<typeof labelSource>[2] },
) => ReturnType<typeof labelSource>;

export const readLabel: ReadLabel = (label, options, { config }) => labelSource(label, options, config);
export const warnMarkdownOutside = (): void => undefined;
export const markdownOutside = (): boolean => false;

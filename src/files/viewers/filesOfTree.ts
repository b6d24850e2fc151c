/** A file or folder as agents describe it. */
export interface FileNode {
  /** "file"; anything else is a folder. */
  type?: string;
  name?: string;
  /** In the conversation's project, or a web address. */
  path?: string;
  children?: FileNode[];
}

/** All files below a node, in the order of the tree. */
export function filesOfTree(node: FileNode | null | undefined): FileNode[] {
  if (node?.type === 'file') return [node];
  return Array.isArray(node?.children) ? node.children.flatMap(filesOfTree) : [];
}

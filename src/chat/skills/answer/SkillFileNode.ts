/*
 * Turns an untyped tree into typed files and folders, and flattens such a tree into its files.
 * readSkillFiles and readNode call each other, one level of folders at a time, and entries that
 * aren't records are dropped at each level.
 */
import { type Fields, isRecord, listOf } from '~/app/base/records/read';

interface SkillFile {
  type: 'file';
  name: string;
  /** Names it within the skill. */
  path: string;
  content: string;
}

interface SkillFolder {
  type: 'directory';
  name: string;
  path: string;
  children: SkillFileNode[];
}

export type SkillFileNode = SkillFile | SkillFolder;

/**
 * Absent fields get defaults: { name: 'a.md' } becomes a file with path 'a.md' and content ''.
 */
const readNode = ({ type, name = '', path = name, children, content = '' }: Fields): SkillFileNode => {
  const place = { name: String(name), path: String(path) };
  return type === 'directory'
    ? { ...place, type, children: readSkillFiles(children) }
    : { ...place, type: 'file', content: String(content) };
};

/** Whatever isn't called a folder is a file. */
export const readSkillFiles = (tree: unknown): SkillFileNode[] => listOf(tree).filter(isRecord).map(readNode);

export const skillFilesIn = (nodes: readonly SkillFileNode[]): SkillFile[] =>
  nodes.flatMap((node) => (node.type === 'file' ? node : skillFilesIn(node.children)));

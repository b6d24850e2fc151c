import { cloudErrorText } from '../store/cloudErrorText';
import {
  type FileEntry,
  isDirectoryEntry,
  joinEntryPath,
  parentPathOf,
  validateFolderName,
} from '../store/FileEntry';
import type { Library } from './libraryOf';

export interface LibraryOperation {
  type: 'rename' | 'move' | 'delete';
  targets: readonly FileEntry[];
}

interface OperationInput {
  /** For a rename. */
  name?: string;
  /** For a move: the folder's path. */
  destination?: string;
}

interface OperationResult {
  done: FileEntry[];
  failed: FileEntry[];
  /** For the user; "" when nothing failed. */
  error: string;
}

function newPathOf(
  { type }: LibraryOperation,
  entry: FileEntry,
  { name, destination }: OperationInput,
): string {
  const parent = type === 'rename' ? parentPathOf(entry.path) : destination;
  if (parent === undefined) throw new Error('请选择目标目录');
  const path = joinEntryPath(parent, type === 'rename' ? name! : entry.name);
  if (path === entry.path) throw new Error('名称或目标位置未变化');
  if (isDirectoryEntry(entry) && path.startsWith(`${entry.path}/`))
    throw new Error('不能移动到自身或子文件夹');
  return path;
}

/** One target after the other, for as long as the user is still there; one that fails doesn't stop the rest. */
export async function runLibraryOperation(
  library: Library,
  operation: LibraryOperation,
  input: OperationInput,
  isCurrent: () => boolean,
): Promise<OperationResult> {
  const result: OperationResult = { done: [], failed: [], error: '' };
  const { type, targets } = operation;
  let wanted = input;
  if (type === 'rename') {
    try {
      wanted = { name: validateFolderName(input.name ?? '') };
    } catch (error) {
      return { ...result, failed: [...targets], error: cloudErrorText(error) };
    }
  }
  for (const entry of targets) {
    if (!isCurrent()) break;
    try {
      if (type === 'delete') await library.remove(entry);
      else await library.move(entry, newPathOf(operation, entry, wanted));
      result.done.push(entry);
    } catch (error) {
      result.failed.push(entry);
      result.error = cloudErrorText(error);
    }
  }
  if (result.error && result.done.length) result.error = `已完成 ${result.done.length} 项，${result.error}`;
  return result;
}

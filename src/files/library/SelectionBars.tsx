import { Button } from '~/ui/controls/Button';
import { useLayer } from '~/ui/layer/useLayer';
import { type FileEntry, isDirectoryEntry } from '../store/FileEntry';
import type { LibraryOperation } from './runLibraryOperation';
import './SelectionBars.css';

interface SelectionBarProps {
  count: number;
  total: number;
  onAll: () => void;
  onNone: () => void;
  onEnd: () => void;
}

export function SelectionBar({ count, total, onAll, onNone, onEnd }: SelectionBarProps) {
  const hasAll = total > 0 && count === total;
  useLayer(onEnd);
  return (
    <div className="library-selection">
      <span aria-live="polite">已选择 {count} 项</span>
      <Button isSmall onClick={hasAll ? onNone : onAll}>
        {hasAll ? '取消全选' : '全选'}
      </Button>
      <Button isSmall onClick={onEnd}>
        完成
      </Button>
    </div>
  );
}

interface BatchBarProps {
  /** In the order of the folder. */
  selected: readonly FileEntry[];
  isBusy: boolean;
  onOperation: (type: LibraryOperation['type']) => void;
  onChat: () => void;
}

export function BatchBar({ selected, isBusy, onOperation, onChat }: BatchBarProps) {
  const isIdle = isBusy || !selected.length;
  return (
    <div className="library-batch" role="toolbar" aria-label="批量操作">
      <Button disabled={isIdle} onClick={() => onOperation('move')}>
        移动
      </Button>
      <Button disabled={isIdle} onClick={() => onOperation('delete')}>
        删除
      </Button>
      <Button kind="filled" disabled={isIdle || selected.some(isDirectoryEntry)} onClick={onChat}>
        添加到对话
      </Button>
    </div>
  );
}

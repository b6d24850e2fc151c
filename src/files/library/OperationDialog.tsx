import { Button } from '~/ui/controls/Button';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import '~/ui/layer/holdTaps.css';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { isDirectoryEntry } from '../store/FileEntry';
import { NameForm } from './NameForm';
import './OperationDialog.css';
import type { LibraryOperation } from './runLibraryOperation';

interface OperationDialogProps {
  /** Renames one entry, or deletes some. */
  operation: LibraryOperation;
  error: string;
  isBusy: boolean;
  onRun: (input: { name?: string }) => void;
  onClose: () => void;
}

export function OperationDialog({ operation, error, isBusy, onRun, onClose }: OperationDialogProps) {
  const { type, targets } = operation;
  const isRename = type === 'rename';
  const title = isRename ? '重命名' : `删除 ${targets.length} 项`;
  const hasFolder = targets.some(isDirectoryEntry);
  const cancel = (
    <Button disabled={isBusy} onClick={onClose}>
      取消
    </Button>
  );
  return (
    <BottomSheet
      visible
      title={isRename ? title : '确认删除'}
      over="previews"
      coversTabBar
      isLocked={isBusy}
      onClose={onClose}
    >
      <SheetHeading title={title} onClose={onClose} isLocked={isBusy} />
      {isRename ? (
        <NameForm
          label="新名称"
          name={targets[0].name}
          submitText="完成"
          error={error}
          isBusy={isBusy}
          onSubmit={(name) => onRun({ name })}
        >
          {cancel}
        </NameForm>
      ) : (
        <div className="delete-entries">
          <p>确认删除所选内容？{hasFolder && '文件夹内的所有文件和子文件夹也会删除。'}</p>
          {error && <p role="alert">{error}</p>}
          <div className="delete-entries__buttons hold-taps">
            {cancel}
            <Button kind="dangerous" isBusy={isBusy} onClick={() => onRun({})}>
              {isBusy ? '正在处理…' : '确认'}
            </Button>
          </div>
        </div>
      )}
    </BottomSheet>
  );
}

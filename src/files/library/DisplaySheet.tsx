import { ListRow } from '~/ui/controls/ListRow';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import type { SortKey } from '../store/FileEntry';
import './DisplaySheet.css';

export interface Display {
  view: 'list' | 'grid';
  sort: SortKey;
}

const VIEWS = [
  { id: 'list', label: '列表' },
  { id: 'grid', label: '图像' },
] as const;

const SORTS = [
  { id: 'title', label: '标题' },
  { id: 'time', label: '时间' },
  { id: 'type', label: '类型' },
] as const;

interface DisplaySheetProps {
  visible: boolean;
  display: Display;
  onDisplay: (display: Display) => void;
  /** Offered after a long press on the button only. */
  more?: { onSelect: () => void; onFolders: () => void };
  onClose: () => void;
}

/** How the library shows its files. */
export function DisplaySheet({ visible, display, onDisplay, more, onClose }: DisplaySheetProps) {
  const choose = (next: Partial<Display>) => () => {
    onDisplay({ ...display, ...next });
    if (!more) onClose();
  };
  return (
    <BottomSheet visible={visible} title="文件显示设置" panelClassName="display-sheet" onClose={onClose}>
      <SheetHeading title="文件显示设置" closeLabel="关闭" onClose={onClose} />
      {more && (
        <>
          <h3>操作</h3>
          <ListRow title="选择" onClick={more.onSelect} />
          <ListRow title="文件夹" onClick={more.onFolders} />
          <h3>显示方式</h3>
          {VIEWS.map(({ id, label }) => (
            <ListRow key={id} title={label} isSelected={display.view === id} onClick={choose({ view: id })} />
          ))}
        </>
      )}
      <h3>排序方式</h3>
      {SORTS.map(({ id, label }) => (
        <ListRow key={id} title={label} isSelected={display.sort === id} onClick={choose({ sort: id })} />
      ))}
    </BottomSheet>
  );
}

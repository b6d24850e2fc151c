import { useTranslation } from 'react-i18next';
import { EnhancedText } from '~/chat/render/text/EnhancedText';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { getMemoryDocument } from '../../service/memoryApi';
import './MemorySheet.css';

interface MemorySheetProps {
  title: string;
  path: string;
  visible: boolean;
  onClose: () => void;
}

function MemoryText({ path }: Pick<MemorySheetProps, 'path'>) {
  const { t } = useTranslation();
  const text = useLoad(`memory ${path}`, (signal) => getMemoryDocument(path, signal));
  return (
    <div className="memory-sheet__text">
      {text.data && <EnhancedText text={text.data} isDone allowTextSelection />}
      <LoadState
        of={text}
        waiting={t('MemoryLoading')}
        failed={t('MemoryLoadError')}
        empty={text.data === '' && t('MemoryEmpty')}
      />
    </div>
  );
}

/** The whole of what the assistant has written down under a title. */
export function MemorySheet({ title, path, visible, onClose }: MemorySheetProps) {
  const { t } = useTranslation();
  return (
    <BottomSheet title={title} visible={visible} onClose={onClose} panelClassName="memory-sheet">
      <SheetHeading title={title} closeLabel={t('sheet.close')} onClose={onClose} />
      <MemoryText path={path} />
    </BottomSheet>
  );
}

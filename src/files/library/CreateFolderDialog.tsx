import { useState } from 'react';
import { BottomSheet, type BottomSheetProps } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { cloudErrorText } from '../store/cloudErrorText';
import { NameForm } from './NameForm';

interface CreateFolderDialogProps extends Pick<BottomSheetProps, 'visible' | 'over' | 'afterClose'> {
  createFolder: (name: string) => Promise<unknown>;
  onClose: () => void;
  onCreated: () => void;
}

function FolderName({
  createFolder,
  onCreated,
}: Pick<CreateFolderDialogProps, 'createFolder' | 'onCreated'>) {
  const [error, setError] = useState('');
  const [isBusy, setIsBusy] = useState(false);
  const submit = async (name: string) => {
    setIsBusy(true);
    setError('');
    try {
      await createFolder(name);
      onCreated();
    } catch (failure) {
      setError(cloudErrorText(failure));
    } finally {
      setIsBusy(false);
    }
  };
  return (
    <NameForm
      label="文件夹名称"
      submitText="创建"
      error={error}
      isBusy={isBusy}
      onSubmit={(name) => void submit(name)}
    />
  );
}

/** Asks for the name of a new folder, and stays open until there is one. */
export const CreateFolderDialog = ({ createFolder, onCreated, ...sheet }: CreateFolderDialogProps) => (
  <BottomSheet {...sheet} title="新建文件夹">
    <SheetHeading title="新建文件夹" closeLabel="关闭" onClose={sheet.onClose} />
    <FolderName createFolder={createFolder} onCreated={onCreated} />
  </BottomSheet>
);

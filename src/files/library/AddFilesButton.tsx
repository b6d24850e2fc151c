import { useRef } from 'react';
import { Button } from '~/ui/controls/Button';
import type { LibrarySource } from './libraryOf';

interface AddFilesButtonProps {
  source: LibrarySource;
  disabled: boolean;
  onFiles: (files: File[]) => void;
}

export function AddFilesButton({ source, disabled, onFiles }: AddFilesButtonProps) {
  const chooser = useRef<HTMLInputElement>(null);
  return (
    <>
      <Button isSmall disabled={disabled} onClick={() => chooser.current?.click()}>
        {source === 'local' ? '导入文件' : '上传文件'}
      </Button>
      <input
        ref={chooser}
        type="file"
        multiple
        hidden
        onChange={({ target }) => {
          const files = Array.from(target.files ?? []);
          // The same files can be chosen again.
          target.value = '';
          if (files.length) onFiles(files);
        }}
      />
    </>
  );
}

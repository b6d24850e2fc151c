import { useEffect, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { useLatest } from '~/app/net/useLatest';
import { showToast } from '~/ui/showToast';
import { cloudErrorText } from '../store/cloudErrorText';
import { uploadCloudEntry } from '../store/cloudFilesService';
import type { FileEntry } from '../store/FileEntry';
import { filesOwnerId } from '../store/filesOwnerId';
import { importLocalFiles } from '../store/localEntries';
import { libraryOf, type LibrarySource } from './libraryOf';
import { type LibraryOperation, runLibraryOperation } from './runLibraryOperation';

interface Place {
  source: LibrarySource;
  path: string;
  owner: string;
}

const OPERATION_WORDS = { delete: '删除', rename: '重命名', move: '移动' };

/** What the library does with a folder's files: one thing at a time, and only for whoever began it. */
export function useLibraryActions({ source, path, owner }: Place, reload: () => void) {
  const navigate = useNavigate();
  const latest = useLatest();
  const [isBusy, setIsBusy] = useState(false);
  const [status, setStatus] = useState('');
  // Taps come faster than renders.
  const isRunning = useRef(false);
  const leaving = useRef<AbortController>(undefined);
  useEffect(() => () => leaving.current?.abort(), []);

  async function run(
    action: (isCurrent: () => boolean, signal: AbortSignal) => Promise<void>,
  ): Promise<void> {
    if (isRunning.current) return;
    isRunning.current = true;
    setIsBusy(true);
    const isHere = latest();
    const isCurrent = () => isHere() && filesOwnerId() === owner;
    leaving.current = new AbortController();
    const { signal } = leaving.current;
    try {
      await action(isCurrent, signal);
    } catch (error) {
      if (isCurrent() && !signal.aborted) void showToast(cloudErrorText(error));
    } finally {
      isRunning.current = false;
      if (isHere()) {
        setIsBusy(false);
        setStatus('');
      }
    }
  }

  return {
    isBusy,
    status,

    /** Tells in `onEnd` what is left to do, and why. */
    operate: (
      operation: LibraryOperation,
      input: { name?: string; destination?: string },
      onEnd: (done: FileEntry[], failed: FileEntry[], error: string) => void,
    ) =>
      run(async (isCurrent) => {
        const library = libraryOf(source, owner);
        const { done, failed, error } = await runLibraryOperation(library, operation, input, isCurrent);
        if (!isCurrent()) return;
        if (!failed.length) void showToast(`已${OPERATION_WORDS[operation.type]} ${done.length} 项`);
        if (done.length) {
          window.dispatchEvent(new Event('files:drawer-refresh'));
          reload();
        }
        onEnd(done, failed, error);
      }),

    add: (files: readonly File[]) =>
      run(async (isCurrent, signal) => {
        let count = 0;
        try {
          if (source === 'local') count = await importLocalFiles(owner, path, files);
          else {
            for (const file of files) {
              const number = `${count + 1}/${files.length}`;
              await uploadCloudEntry(path, file, {
                signal,
                onProgress: (percent) =>
                  isCurrent() && setStatus(`正在上传 ${number}：${file.name} ${percent}%`),
              }).catch((error: unknown) => {
                throw new Error(`${file.name}：${cloudErrorText(error)}`, { cause: error });
              });
              count += 1;
            }
          }
          const where =
            source === 'local' ? `已拷贝 ${count} 个文件到本地文件夹` : `已上传 ${count} 个文件到云端`;
          if (isCurrent()) void showToast(where);
        } catch (error) {
          if (!isCurrent() || signal.aborted) return;
          void showToast((count ? `已完成 ${count} 个文件，` : '') + cloudErrorText(error));
        } finally {
          if (isCurrent() && count) reload();
        }
      }),

    addToChat: (entries: readonly FileEntry[]) =>
      run(async (isCurrent, signal) => {
        const { prepareHandOver } = await import('./handOver');
        const onStatus = (text: string) => isCurrent() && setStatus(text);
        const payload = await prepareHandOver(entries, { source, owner, isCurrent, signal, onStatus });
        if (!payload || !isCurrent()) return;
        const handler = window.webkit?.messageHandlers?.orvexRemake;
        if (handler?.postMessage) {
          handler.postMessage(payload);
          return;
        }
        window.__orvexRemakePayload = payload;
        void navigate(`/zoltGPT/true?remake=${Date.now()}`);
      }),

    open: (action: () => Promise<void>) => run(action),
  };
}

export type LibraryActions = ReturnType<typeof useLibraryActions>;

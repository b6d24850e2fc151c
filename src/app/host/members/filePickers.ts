import { hasHostMember } from '../zlobject';

type PickerMember = 'showFilterOpenFilePicker' | 'showFilterPicturesPicker' | 'showFilterPhotoPicker';

export interface PickerOptions {
  filterType?: string;
  requestId?: string;
}

declare global {
  interface Window {
    /** Called by the host with what was picked, and with how its upload goes on. */
    uploadFiles?: (result?: unknown) => void;
  }
}

let abandonPending: (() => void) | undefined;

/** Ends the request that still waits: a picker that the user closes reports nothing. */
export const abandonPicker = (): void => abandonPending?.();

function readFiles(result: unknown): unknown[] {
  try {
    const parsed: { files?: unknown } | null = typeof result === 'string' ? JSON.parse(result) : result;
    return Array.isArray(parsed?.files) ? parsed.files : [];
  } catch {
    return [];
  }
}

function pick(member: PickerMember, options: PickerOptions = {}): Promise<unknown[]> {
  if (!hasHostMember(member)) return Promise.reject(new Error('unsupported'));
  abandonPicker();
  return new Promise((resolve, reject) => {
    const previous = window.uploadFiles;
    const settle = (files: unknown[]) => {
      if (window.uploadFiles === onFiles) window.uploadFiles = previous;
      if (abandonPending === abandon) abandonPending = undefined;
      resolve(files);
    };
    const abandon = () => settle([]);
    // Someone who installed a handler over this one may go on calling it: it then only passes the reports on.
    const onFiles = (result?: unknown) => {
      settle(readFiles(result));
      try {
        previous?.(result);
      } catch (error) {
        console.warn('[host-adapter/file] chained uploadFiles handler error:', error);
      }
    };
    window.uploadFiles = onFiles;
    abandonPending = abandon;
    try {
      window.zlobject?.[member]?.(JSON.stringify(options));
    } catch (error) {
      reject(error);
      abandon();
    }
  });
}

export const openDocumentPicker = (options?: PickerOptions) => pick('showFilterOpenFilePicker', options);
export const openImagePicker = (options?: PickerOptions) => pick('showFilterPicturesPicker', options);
export const openCameraPicker = (options?: PickerOptions) => pick('showFilterPhotoPicker', options);

import { hasHostMember, tellHost } from '../zlobject';

export interface ImageShareOptions {
  imageData?: unknown;
  /** Handed to the host as it stands; without it, it's made from `imageData`. */
  nativePayload?: string;
  shareType?: string | number;
  onComplete?: (result: unknown) => void;
}

declare global {
  interface Window {
    /** Called by the host once it has put the picture together that it got in chunks. */
    orvexsharePicture?: (result?: unknown) => void;
  }
}

const toText = (value: unknown): string => (typeof value === 'string' ? value : JSON.stringify(value));

export const canShareImage = (): boolean => window.zlobject !== undefined;
export const canShareContent = (): boolean => hasHostMember('shareContent');

/** Image data that names only a share kind means: wait for the picture, then share it that way. */
function normalizeImageShare(
  options: ImageShareOptions,
): Pick<ImageShareOptions, 'nativePayload' | 'shareType'> {
  const { imageData, nativePayload, shareType } = options;
  if (nativePayload || shareType || !imageData) return { nativePayload, shareType };
  if (typeof imageData === 'string') {
    try {
      const parsed: { url?: unknown; type?: string | number } | null = JSON.parse(imageData);
      if (parsed && !parsed.url && parsed.type) return { shareType: parsed.type };
    } catch {
      // The picture itself.
    }
  }
  return { nativePayload: toText(imageData) };
}

export function shareImage(options: ImageShareOptions): Promise<unknown> {
  const { nativePayload, shareType } = normalizeImageShare(options);
  console.log('[host-adapter/share] shareImage called', {
    imageData: options.imageData ? toText(options.imageData).length : 0,
    nativePayload: nativePayload?.length ?? 0,
    shareType,
    hostCanShare: hasHostMember('shareImage'),
  });
  if (!window.zlobject) {
    console.warn('[host-adapter/share] shareImage: no host');
    return Promise.resolve();
  }
  if (nativePayload && hasHostMember('shareImage')) {
    return Promise.resolve(tellHost('shareImage', nativePayload) || undefined);
  }
  return new Promise((resolve) => {
    const onPicture = (result?: unknown) => {
      if (shareType) tellHost('shareImage', String(shareType));
      try {
        options.onComplete?.(result);
      } finally {
        if (window.orvexsharePicture === onPicture) delete window.orvexsharePicture;
        resolve(result);
      }
    };
    window.orvexsharePicture = onPicture;
  });
}

export function shareImageByType(type: string | number): boolean {
  const shared = tellHost('shareImage', String(type));
  if (!shared) console.warn('[host-adapter/share] shareImageByType: no bridge, skip');
  return shared;
}

export const initImageTransfer = (chunkCount: number): boolean => tellHost('initImageTransfer', chunkCount);
export const receiveImageChunk = (chunk: string, index: number): boolean =>
  tellHost('receiveImageChunk', chunk, index);

const LOGGED_LENGTH = 200;

/** Links may open what they name to anyone who has them: their queries stay out of the console. */
function forLog(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  const text = value.replace(/(:\/\/[^\s"'?]*)\?[^\s"']*/g, '$1');
  return text.length > LOGGED_LENGTH ? `${text.slice(0, LOGGED_LENGTH)}...(${text.length})` : text;
}

export function shareContent(title: string, content: string, type: number, payload: string): boolean {
  if (!canShareContent()) {
    console.warn('[host-adapter/share] shareContent: no bridge, skip');
    return false;
  }
  console.log('[host-adapter/share] shareContent', ...[title, content, type, payload].map(forLog));
  const shared = tellHost('shareContent', title, content, type, payload);
  if (!shared) console.error('[host-adapter/share] shareContent failed');
  return shared;
}

import { decodeText } from '~/app/base/text/decodeText';

export function readBlobAs(blob: Blob, kind?: 'text'): Promise<string>;
export function readBlobAs(blob: Blob, kind: 'arrayBuffer'): Promise<ArrayBuffer>;
export async function readBlobAs(blob: Blob, kind = 'text'): Promise<string | ArrayBuffer> {
  try {
    const bytes = await blob.arrayBuffer();
    return kind === 'text' ? decodeText(bytes) : bytes;
  } catch (cause) {
    throw new Error('文件读取失败', { cause });
  }
}

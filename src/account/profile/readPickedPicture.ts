import { isRecord, textOf } from '~/app/base/records/read';
import { uploadedFilePath } from '~/app/net/uploadedFilePath';

/** What the phone's picker has told last. */
export type PickedPicture =
  | { state: 'waiting' }
  | { state: 'uploading' }
  | { state: 'failed' }
  /** `src` can be shown as it is. */
  | { state: 'picked'; src: string }
  /** It lies with the file service, behind the session. */
  | { state: 'stored'; path: string };

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Phones hand the picture over as its content, or as a file of theirs. */
function sourceIn(value: unknown): string {
  if (!isRecord(value)) return '';
  const { base64, mimeType, localPath } = value;
  return textOf(base64)
    ? `data:${textOf(mimeType) || 'image/jpeg'};base64,${textOf(base64)}`
    : textOf(localPath);
}

/** Reads one call of the picker, which reports uploads from their beginning; several calls may come for one picture. */
export function readPickedPicture(payload: unknown): PickedPicture {
  const text = typeof payload === 'string' ? payload.trim() : '';
  const value = text ? parse(text) : payload;
  // What is no JSON is the picture itself, or its address.
  const direct = text && value === undefined ? text : sourceIn(value);
  if (direct) return { state: 'picked', src: direct };

  const entries = (Array.isArray(value) ? value : [value]).filter(isRecord);
  const withStatus = (status: number) => entries.find(({ fileStatus }) => Number(fileStatus) === status);
  const done = withStatus(1);
  const src = sourceIn(done);
  if (src) return { state: 'picked', src };
  const [id, name] = [textOf(done?.fileId), textOf(done?.fileName)];
  if (id && name) return { state: 'stored', path: uploadedFilePath(name, id) };
  if (withStatus(-1)) return { state: 'failed' };
  return { state: withStatus(0) ? 'uploading' : 'waiting' };
}

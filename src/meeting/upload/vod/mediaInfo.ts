export interface MediaInfo {
  name: string;
  /** In lower case. */
  type: string;
  size: number;
}

const UNFIT = /[\\/:*?"<>|]/;

/** What the service is told of a file. Its name goes without the extension, which stands as its type. */
export function mediaInfo(file: File, mediaName?: string): MediaInfo {
  if (mediaName !== undefined && typeof mediaName !== 'string') throw new Error('mediaName must be a string');
  if (mediaName && UNFIT.test(mediaName)) throw new Error('mediaName must not contain \\ / : * ? " < > |');
  const dot = file.name.lastIndexOf('.');
  const type = dot < 0 ? file.type.replace(/^.*\//, '').replace(/[;+].*$/, '') : file.name.slice(dot + 1);
  return {
    name: mediaName || (dot < 0 ? file.name : file.name.slice(0, dot)),
    type: type.toLowerCase(),
    size: file.size,
  };
}

import { fileExtension, primaryFileUrl } from '~/app/base/records/fileKinds';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';

/** A file that an agent's data step wrote. Services describe them loosely. */
export interface SessionFile {
  /** Several addresses of one file may be joined by "|". */
  url?: string;
  description?: string;
  fileName?: string;
  name?: string;
  fileType?: string;
  mime?: string;
  type?: string;
  contentType?: string;
  itemContextId?: string;
  contextId?: string;
}

/** Longer ones first, so that .json isn't read as .js. */
const EXTENSIONS =
  'pdf doc docx docm ppt pptx pptm xls xlsx xlsm md markdown txt js csv json png jpg jpeg webp gif html htm'
    .split(' ')
    .sort((a, b) => b.length - a.length)
    .join('|');

const IN_TEXT = new RegExp(`\\.(${EXTENSIONS})(?![a-z0-9])`);
const ALONE = new RegExp(`(?:^|\\|)(${EXTENSIONS})(?:\\||$)`);
const IN_ADDRESS = new RegExp(`\\.(${EXTENSIONS})(?=$|[，,。；;）)\\]\\s/&])`, 'i');

function extensionInText(value: unknown): string {
  const text = String(value ?? '').toLowerCase();
  const [, extension] = IN_TEXT.exec(text) ?? ALONE.exec(text) ?? [];
  return extension ? `.${extension}` : '';
}

const TELLING_NAMES =
  'filename file_name name path file download target ext suffix type filetype file_type format mime content_type'.split(
    ' ',
  );

/** Words that stand for a kind where no extension does. */
const KINDS: readonly [RegExp, string][] = [
  [/json/, '.json'],
  [/text\/plain|^(txt|text)$/, '.txt'],
  [/javascript|^js$/, '.js'],
  [/html/, '.html'],
];

function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

function extensionFromQuery(address: string): string {
  for (const piece of (address.split('?')[1] ?? '').split('&')) {
    const [name, value = ''] = piece.trim().split('=').map(decoded);
    if (!value || !TELLING_NAMES.includes(name.toLowerCase())) continue;
    const extension =
      extensionInText(value) || KINDS.find(([pattern]) => pattern.test(value.toLowerCase()))?.[1];
    if (extension) return extension;
  }
  return '';
}

function extensionFromUrl(address: string): string {
  const known = fileExtension(resolveProjectFileUrl(address));
  if (known) return known;
  // Addresses out of running text bring its punctuation along.
  const path = address
    .trim()
    .split(/[?#]/, 1)[0]
    .replace(/[，,。；;）)\]\s]+$/, '');
  const [, extension] = IN_ADDRESS.exec(path) ?? [];
  return extension ? `.${extension.toLowerCase()}` : '';
}

/** With its dot, or "". What the service declares counts before names, and those before the address. */
export function sessionFileExtension(file: SessionFile): string {
  const { url = '', fileType, mime, type, contentType, description, fileName, name } = file;
  return (
    extensionInText(fileType || mime || type || contentType) ||
    extensionInText(description || fileName || name) ||
    extensionFromQuery(url) ||
    extensionFromUrl(url)
  );
}

/** The last part of an address, without its last extension. */
export function baseNameOf(address = ''): string {
  const path = primaryFileUrl(resolveProjectFileUrl(address));
  return (path.split('/').pop() ?? '').replace(/\.[^/.]*$/, '');
}

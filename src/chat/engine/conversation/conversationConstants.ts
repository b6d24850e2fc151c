/** What a citation of an answer points to. */
export const ReferenceSourceType = {
  RN: 'RN',
  NEWS: 'N',
  QELM: 'R',
  ANN: 'A',
  LAW: 'L',
  YQ: 'YQ',
  WWW: 'WWW',
  DEEPDATA: 'DEEPDATA',
  UNKNOW: 'UNK',
} as const;

/** `docType` of a file that is attached to or cited in a question. Numbers occur too: compare loosely. */
export const CHAT_DOC_TYPE_MAP = { USER: '0', ANNC_CN: '1', ANNC_HK: '2', QELM: '3' } as const;

export const CACHE_KEY_QALIST = 'CACHE_QALIST';

/** The meeting service reads it from the header `version`. */
export const SERVICE_API_VERSION = '24.1.0';

/** Cells of cited tables that name one of these link to the security. */
export const NER_SECURITY_TYPES: readonly string[] = ['STOCKCN', 'BOND', 'FUND', 'STOCKHK', 'STOCKUS'];

/** Files that open in the picture preview; compared in upper case. */
export const IMAGE_FILE_EXTENSIONS: readonly string[] = [
  'JPG',
  'JPEG',
  'PNG',
  'GIF',
  'BMP',
  'WEBP',
  'SVG',
  'HEIC',
];

/** Links to these become file cards. */
const PREVIEWABLE_EXTENSIONS = (
  '.pdf .pptx .pptm .docx .docm .xlsx .xls .xlsm .ppt .doc .txt .js ' +
  '.csv .md .markdown .json .zip .jpg .jpeg .png .webp .gif .html .htm'
).split(' ');

const EXTENSIONS_BY_KIND = {
  pdf: ['.pdf'],
  excel: ['.xls', '.xlsx', '.xlsm'],
  table: ['.csv'],
  word: ['.doc', '.docx', '.docm'],
  text: ['.txt', '.js', '.md', '.markdown', '.json'],
  image: ['.jpg', '.jpeg', '.png', '.webp', '.gif'],
  html: ['.html', '.htm'],
};

/** What a viewer exists for. Presentations and archives have none: they can only be downloaded. */
export type FileKind = keyof typeof EXTENSIONS_BY_KIND;

const KIND_BY_EXTENSION = new Map(
  (Object.keys(EXTENSIONS_BY_KIND) as FileKind[]).flatMap((kind) =>
    EXTENSIONS_BY_KIND[kind].map((extension) => [extension, kind] as const),
  ),
);

/** Some services list several addresses of one file, separated by "|": the first web address counts. */
export function primaryFileUrl(value: unknown): string {
  const text = String(value ?? '').trim();
  const addresses = text.split('|').map((address) => address.trim());
  return addresses.find((address) => /^https?:\/\//i.test(address)) || addresses[0] || text;
}

const withoutQuery = (value: unknown) => primaryFileUrl(value).toLowerCase().split(/[?#]/, 1)[0];

/** With its dot and in lower case, or "". */
export const fileExtension = (value: unknown): string => /\.[a-z0-9]+$/.exec(withoutQuery(value))?.[0] ?? '';

export const fileKind = (value: unknown): FileKind | null =>
  KIND_BY_EXTENSION.get(fileExtension(value)) ?? null;

export const hasFileKind = (value: unknown): boolean => fileKind(value) !== null;

/** A web page elsewhere is a link, not a file. */
export function canPreviewInline(value: unknown): boolean {
  const extension = fileExtension(value);
  const isWebPage = fileKind(value) === 'html' && /^https?:\/\//i.test(primaryFileUrl(value));
  return !isWebPage && PREVIEWABLE_EXTENSIONS.includes(extension);
}

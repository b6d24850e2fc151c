/*
 * Packs the parts of an Office document into a ZIP file and adds the two parts that the format
 * demands: the list of content types and the root relationship that points to the main part. The
 * helpers for escaping and for relationships are exported so that the parts themselves can be
 * written with them.
 */
import { zip } from './zip';

export const head = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>';
export const formats = 'http://schemas.openxmlformats.org';
export const relations = `${formats}/officeDocument/2006/relationships`;

/**
 * One pass replaces all four signs, so the ampersand of a fresh `&lt;` is not escaped again.
 */
export const escapeXml = (text: string | number) =>
  String(text).replace(
    /[<>&"]/g,
    (sign) => ({ '<': '&lt;', '>': '&gt;', '&': '&amp;', '"': '&quot;' })[sign]!,
  );

/** One part names another one, or an address outside. */
export const relation = (id: string, type: string, target: string, mode = '') =>
  `<Relationship Id="${id}" Type="${relations}/${type}" Target="${escapeXml(target)}"${mode && ` TargetMode="${mode}"`}/>`;

export const relationships = (...entries: string[]) =>
  `${head}<Relationships xmlns="${formats}/package/2006/relationships">${entries.join('')}</Relationships>`;

const office = (type: string) => `application/vnd.openxmlformats-officedocument.${type}+xml`;

interface OfficeFile {
  /** The part that all others belong to. */
  main: string;
  /** Types of the parts that have one of their own, such as "wordprocessingml.document.main". */
  types: Record<string, string>;
  /**
   * Keyed by path inside the archive without a leading slash. `main` and the keys of `types` use
   * the same paths.
   */
  parts: Record<string, string | Buffer>;
}

export function officeArchive({ main, types, parts }: OfficeFile): Buffer {
  // Here the slash is added, as part names in the list of types begin with one:
  // `word/document.xml` becomes `/word/document.xml`.
  const overrides = Object.entries(types).map(
    ([part, type]) => `<Override PartName="/${part}" ContentType="${office(type)}"/>`,
  );
  // These apply to parts without an override. A part with another extension needs its own entry in
  // `types`, whose content type will end in `+xml`.
  const defaults = Object.entries({
    rels: 'application/vnd.openxmlformats-package.relationships+xml',
    xml: 'application/xml',
    png: 'image/png',
    html: 'text/html',
  }).map(([extension, type]) => `<Default Extension="${extension}" ContentType="${type}"/>`);
  // `parts` is spread last, so a part under one of the two names above would replace it.
  return zip({
    '[Content_Types].xml': `${head}<Types xmlns="${formats}/package/2006/content-types">${defaults.join('')}${overrides.join('')}</Types>`,
    '_rels/.rels': relationships(relation('main', 'officeDocument', main)),
    ...parts,
  });
}

/** Texts in either kind of quotes, bare names, and commas behind the last entry. */
const PIECES = /"(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'|[^\s{}[\],:'"]+(?=\s*:)|,(?=\s*[}\]])/g;

function toJson(piece: string): string {
  if (piece === ',') return '';
  if (piece.startsWith('"')) return piece;
  if (!piece.startsWith("'")) return JSON.stringify(piece);
  const inner = piece.slice(1, -1).replace(/\\.|"/g, (sign) => {
    if (sign === "\\'") return "'";
    return sign === '"' ? '\\"' : sign;
  });
  return `"${inner}"`;
}

/** The `companycode` in an object as scripts write it, `{companycode:'C10342'}`, which is read and never run. */
export function readCompanyCode(parm: string | null): string | number | undefined {
  try {
    const { companycode } = Object(JSON.parse((parm ?? '').replace(PIECES, toJson))) as Record<
      string,
      unknown
    >;
    return typeof companycode === 'string' || typeof companycode === 'number' ? companycode : undefined;
  } catch {
    return undefined;
  }
}

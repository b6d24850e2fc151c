/** What a command says beside its name, names in small letters. */
export type Parameters = Record<string, string>;

/** Rows by the names of their columns; null for a security that the report says nothing about. */
export type Report = (parameters: Parameters) => Record<string, unknown>[] | null;

/** One screen's answers, under the ids by which reports and commands are asked for. */
export type Reports = Record<string, Report>;

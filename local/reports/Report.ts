/** What a command says beside its name, names in small letters. */
export type Parameters = Record<string, string>;

/** Rows by the names of their columns; null for a security that the report says nothing about. */
export type Report = (parameters: Parameters) => Record<string, unknown>[] | null;

/** One screen's answers, under the ids by which reports and commands are asked for. */
export type Reports = Record<string, Report>;

/** Why a command isn't answered; the service tells it in place of rows. */
export class ReportFault extends Error {}

/** A report that refuses what it doesn't know, so that a misspelt command shows. */
export const takes =
  (names: string, report: Report): Report =>
  (parameters) => {
    const known = names.split(' ');
    const unknown = Object.keys(parameters).find((name) => !known.includes(name));
    if (unknown) throw new ReportFault(`Unknown parameter: ${unknown}`);
    return report(parameters);
  };

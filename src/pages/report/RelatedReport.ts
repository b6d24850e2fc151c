/** A row of the list below the report. */
export interface RelatedReport {
  id: string;
  title: string;
  /** "2026-01-05 09:30", with any sign between day and time. */
  date: string;
  className: string;
  researchers: { name: string; hasMedal: boolean }[];
  sitename: string;
}

const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? `${value}` : '');

function readReport(value: unknown): RelatedReport {
  const { id, title, date, className, researcherName, goldMedalList, sitename } = Object(value) as Record<
    string,
    unknown
  >;
  const medals: unknown[] = Array.isArray(goldMedalList) ? goldMedalList : [];
  return {
    id: textOf(id),
    title: textOf(title),
    date: textOf(date),
    className: textOf(className),
    researchers: textOf(researcherName)
      .split(/[，,]/)
      .map((name, position) => ({ name: name.trim(), hasMedal: Boolean(Number(medals[position])) }))
      .filter(({ name }) => name),
    sitename: textOf(sitename),
  };
}

/** What the phone delivers, a list or its JSON; anything else is no report. */
export function readRelatedReports(delivered: unknown): RelatedReport[] {
  try {
    const list: unknown = typeof delivered === 'string' ? JSON.parse(delivered) : delivered;
    return Array.isArray(list) ? list.map(readReport) : [];
  } catch {
    return [];
  }
}

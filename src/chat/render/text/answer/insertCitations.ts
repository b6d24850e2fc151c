import type { TracedSpan, ZoltCite } from '../tracing/citationApi';

/** The same marker as the agent writes: 【3(12~40,52~60)】 */
function markersOf(traced: TracedSpan[]): string {
  const ranges = new Map<number, string[]>();
  for (const { index, start, end } of traced) {
    const number = Number(index) + 1;
    ranges.set(number, [...(ranges.get(number) ?? []), `${start}~${end}`]);
  }
  return [...ranges].map(([number, spans]) => `【${number}(${spans.join(',')})】`).join('');
}

/** Puts what a trace has found behind the sentence that it was found for; without one it goes to the end. */
export function insertCitations(text: string, citeList: ZoltCite[]): string {
  let cited = text;
  for (const { traced = [], sentence } of citeList) {
    // The file may have changed since.
    if (sentence && !cited.includes(sentence)) continue;
    const end = sentence ? cited.indexOf(sentence) + sentence.length : cited.trimEnd().length;
    cited = cited.slice(0, end) + markersOf(traced) + cited.slice(end);
  }
  return cited;
}

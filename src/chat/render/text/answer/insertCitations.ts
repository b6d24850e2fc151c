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

/** Puts what a trace has found behind the sentence that it was found for, or at the end when it names none. */
export function insertCitations(text: string, citeList: ZoltCite[]): string {
  let cited = text;
  for (const { traced = [], sentence = '' } of citeList) {
    const at = sentence ? cited.indexOf(sentence) : -1;
    const end = at < 0 ? cited.trimEnd().length : at + sentence.length;
    cited = cited.slice(0, end) + markersOf(traced) + cited.slice(end);
  }
  return cited;
}

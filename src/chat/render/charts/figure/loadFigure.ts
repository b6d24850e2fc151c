import { rewritePelmoResourceUrl } from '~/app/base/records/dataHelpers';
import { recordsOf } from '~/app/base/records/read';
import { withFileAccessParams } from '~/app/net/projectFileUrl';
import { sessionHeadersFor } from '~/app/net/sessionHeadersFor';
import type { ChartFigure } from './ChartFigure';

const FRESH_MS = 300_000;
const MAX_KEPT = 20;

interface KeptFigure {
  figure: Promise<ChartFigure>;
  /** Infinity as long as it is on its way: whoever asks meanwhile waits with the others. */
  loadedAt: number;
}

/** By address, the oldest first. */
const kept = new Map<string, KeptFigure>();

async function fetchText(address: string): Promise<string> {
  const url = rewritePelmoResourceUrl(address);
  const response = await fetch(url, { headers: sessionHeadersFor(url) });
  if (!response.ok) throw new Error(`HTTP error! status: ${response.status}`);
  return response.text();
}

function withoutRedirectParam(address: string): string {
  const url = new URL(address, window.location.origin);
  url.searchParams.delete('redirect');
  return url.href;
}

function readFigure(text: string): ChartFigure {
  const { data, layout } = Object(JSON.parse(text)) as Partial<ChartFigure>;
  if (!Array.isArray(data) || !layout) throw new Error('Invalid chart data format');
  const traces = recordsOf(data);
  if (data.length > 0 && traces.length === 0) throw new Error();
  return {
    // The same kind, drawn by the graphics processor; tools choose it for long series.
    data: traces.map((trace) => (trace.type === 'scattergl' ? { ...trace, type: 'scatter' } : trace)),
    layout,
  };
}

async function fetchFigure(address: string): Promise<ChartFigure> {
  let text = await fetchText(address);
  // Some files lie elsewhere, and the file service answers with nothing unless it may lead there.
  if (!text.trim()) text = await fetchText(withoutRedirectParam(address));
  if (!text.trim()) throw new Error('Chart JSON response is empty');
  return readFigure(text);
}

/**
 * The figure behind the address of a chart's file or of its picture. It stays for five minutes for all who ask, and isn't
 * given up when they leave: readers scroll back.
 */
export function loadFigure(source: string, contextId: string): Promise<ChartFigure> {
  const address = withFileAccessParams(source.replace(/\.png(?=$|[?#])/i, '.json'), contextId);
  const known = kept.get(address);
  if (known && Date.now() - known.loadedAt < FRESH_MS) return known.figure;

  const entry: KeptFigure = { figure: fetchFigure(address), loadedAt: Infinity };
  kept.delete(address);
  kept.set(address, entry);
  if (kept.size > MAX_KEPT) kept.delete([...kept.keys()][0]);
  entry.figure.then(
    () => {
      entry.loadedAt = Date.now();
    },
    () => {
      if (kept.get(address) === entry) kept.delete(address);
    },
  );
  return entry.figure;
}

/** 128 MB of memory; more of them end the page on many phones. */
const MOST_PIXELS = 32_000_000;

/** Taller pictures are read at less than their full size anyway. */
const SCALES: [above: number, scale: number][] = [
  [12_000, 1],
  [8000, 1.25],
  [4000, 1.5],
];

/** How many pixels of a picture stand for one of the element. */
export function shareCaptureScale(element: HTMLElement | null): number {
  if (!element) return 1;
  const bounds = element.getBoundingClientRect();
  const width = Math.max(Math.ceil(bounds.width), element.scrollWidth, element.offsetWidth, 1);
  const height = Math.max(Math.ceil(bounds.height), element.scrollHeight, element.offsetHeight, 1);
  const wanted = SCALES.find(([above]) => height > above)?.[1] ?? 2;
  const most = Math.sqrt(MOST_PIXELS / (width * height));
  return Math.floor(Math.max(1, Math.min(wanted, most)) * 100) / 100;
}

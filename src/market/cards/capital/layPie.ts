const [CENTRE_X, CENTRE_Y] = [170, 120];
const [OUTER, INNER] = [80, 50];
/** Labels keep so far apart, and from the drawing's edges. */
const [GAP, TOP, BOTTOM] = [24, 24, 216];
const FULL = 2 * Math.PI;

interface Piece {
  value: number;
  colour: string;
}

/** An angle of 0 points up; they grow clockwise. */
const pointAt = (angle: number, radius: number) =>
  [CENTRE_X + radius * Math.sin(angle), CENTRE_Y - radius * Math.cos(angle)]
    .map((place) => place.toFixed(2))
    .join(' ');

function segmentOf(start: number, sweep: number): string {
  // An arc that ends where it began draws nothing.
  const end = start + Math.min(sweep, FULL - 1e-3);
  const isLarge = Number(sweep > Math.PI);
  return [
    `M${pointAt(start, OUTER)}`,
    `A${OUTER} ${OUTER} 0 ${isLarge} 1 ${pointAt(end, OUTER)}`,
    `L${pointAt(end, INNER)}`,
    `A${INNER} ${INNER} 0 ${isLarge} 0 ${pointAt(start, INNER)}Z`,
  ].join('');
}

/** Moves labels of one side apart, down as far as there is room and then up again. */
export function spreadLabels(wanted: readonly number[]): number[] {
  const places = wanted.map((y) => Math.min(BOTTOM, Math.max(TOP, y)));
  for (let next = 1; next < places.length; next++)
    places[next] = Math.max(places[next], places[next - 1] + GAP);
  let limit = BOTTOM;
  for (let last = places.length - 1; last >= 0; last--) {
    places[last] = Math.min(places[last], limit);
    limit = places[last] - GAP;
  }
  return places;
}

/** From a slice's middle over an elbow, which stays clear of the ring, to its label. */
function lineTo(y: number, middle: number, side: number): string {
  const [across, down] = [Math.abs(Math.sin(middle)), -Math.cos(middle)];
  const high = y - CENTRE_Y;
  const clear = Math.max(
    64,
    Math.sqrt(Math.max(0, 84 ** 2 - high ** 2)),
    (OUTER - high * down) / Math.max(across, 0.001) + 2,
  );
  const elbow = CENTRE_X + side * Math.min(84, clear);
  return `${pointAt(middle, OUTER)} ${elbow.toFixed(2)} ${y} ${CENTRE_X + side * 124} ${y}`;
}

/** A ring of these pieces from its top on clockwise, each with its part of the whole; empty when there is nothing. */
export function layPie(pieces: readonly Piece[]) {
  const total = pieces.reduce((sum, { value }) => sum + value, 0);
  if (total <= 0) return [];
  let end = 0;
  const slices = pieces
    .map(({ value, colour }) => {
      const [start, sweep] = [end, (value / total) * FULL];
      end += sweep;
      const middle = start + sweep / 2;
      return { value, colour, start, sweep, middle, side: Math.sin(middle) < 0 ? -1 : 1 };
    })
    .filter(({ value }) => value > 0);
  return [-1, 1].flatMap((side) => {
    const beside = slices
      .filter((slice) => slice.side === side)
      .map((slice) => ({ ...slice, wanted: Math.round(CENTRE_Y - 96 * Math.cos(slice.middle)) }))
      .sort((one, other) => one.wanted - other.wanted);
    const places = spreadLabels(beside.map(({ wanted }) => wanted));
    return beside.map(({ value, colour, start, sweep, middle }, place) => ({
      colour,
      path: segmentOf(start, sweep),
      line: lineTo(places[place], middle, side),
      text: {
        percent: `${((value / total) * 100).toFixed(2)}%`,
        place: {
          x: CENTRE_X + side * 130,
          y: places[place],
          textAnchor: side < 0 ? ('end' as const) : ('start' as const),
        },
      },
    }));
  });
}

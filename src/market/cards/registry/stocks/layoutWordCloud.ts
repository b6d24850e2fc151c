import type { CloudWord } from './researchFocus';

interface PlacedWord extends CloudWord {
  /** 0 for the heaviest. */
  rank: number;
  fontSize: number;
  /** Its centre. */
  x: number;
  y: number;
  width: number;
  height: number;
  /** Of the text itself; longer ones wrap. */
  contentWidth: number;
}

type Measure = (text: string, fontSize: number) => number | undefined;
type Sized = Omit<PlacedWord, 'x' | 'y'>;

const [SMALLEST, STEPS] = [11, 14];
const LEAST_FONT = 8;
const AIR = 12;
/** Further apart they would be no cloud. */
const MOST_STRETCH = 1.5;

/** Latin letters are about half as wide as Chinese ones. */
const estimate = (text: string, fontSize: number) =>
  [...text].reduce((sum, letter) => sum + (letter <= '\u00ff' ? 0.58 : 1) * fontSize, 0);

function sized(
  word: CloudWord & { rank: number },
  preferred: number,
  width: number,
  measure: Measure,
): Sized {
  const room = Math.max(1, width - AIR);
  const widthAt = (fontSize: number) => {
    const measured = measure(word.keyword, fontSize);
    return measured !== undefined && Number.isFinite(measured) ? measured : estimate(word.keyword, fontSize);
  };
  let fontSize = preferred;
  while (fontSize > LEAST_FONT && Math.ceil(widthAt(fontSize)) + AIR > room) fontSize -= 1;
  const line = Math.max(1, room - AIR);
  const text = widthAt(fontSize);
  const lines = Math.max(1, Math.ceil(text / line));
  const contentWidth = Math.min(Math.ceil(text), Math.ceil(line));
  return {
    ...word,
    fontSize,
    contentWidth,
    width: contentWidth + AIR,
    height: Math.ceil(1.12 * fontSize * lines) + 8,
  };
}

const overlaps = (one: PlacedWord, other: PlacedWord) =>
  Math.abs(one.x - other.x) * 2 < one.width + other.width &&
  Math.abs(one.y - other.y) * 2 < one.height + other.height;

/** Moves words that stand close around the middle apart, as far as the area reaches. */
function spread(words: PlacedWord[], width: number, height: number): PlacedWord[] {
  const [middleX, middleY] = [width / 2, height / 2];
  const stretchX = Math.min(...words.map((word) => (middleX - word.width / 2) / Math.abs(word.x - middleX)));
  const stretchY = Math.min(...words.map((word) => (middleY - word.height / 2) / Math.abs(word.y - middleY)));
  const apart = (place: number, middle: number, stretch: number) =>
    middle + (place - middle) * Math.min(MOST_STRETCH, stretch);
  return words.map((word) => ({
    ...word,
    x: apart(word.x, middleX, stretchX),
    y: apart(word.y, middleY, stretchY),
  }));
}

/** From the middle outwards, the heaviest first; null when one finds no room. */
function spiral(words: Sized[], width: number, height: number): PlacedWord[] | null {
  const placed: PlacedWord[] = [];
  const reach = Math.hypot(width, height) / 2;
  for (const word of words) {
    let found: PlacedWord | undefined;
    for (let turn = 0; !found && turn * 0.9 < reach; turn += 0.2) {
      const radius = turn * 0.9;
      const x = width / 2 + radius * Math.cos(turn);
      const y = height / 2 + radius * Math.sin(turn) * (height / width);
      const candidate = { ...word, x, y };
      const isInside =
        x - word.width / 2 >= 0 &&
        x + word.width / 2 <= width &&
        y - word.height / 2 >= 0 &&
        y + word.height / 2 <= height;
      if (isInside && !placed.some((other) => overlaps(candidate, other))) found = candidate;
    }
    if (!found) return null;
    placed.push(found);
  }
  return spread(placed, width, height);
}

/** Row by row, for words that leave no room for a spiral. */
function flow(words: Sized[], width: number): { height: number; words: PlacedWord[] } {
  let [x, y, row] = [6, 6, 0];
  const placed = words.map((word) => {
    if (x > 6 && x + word.width > width - 6) [x, y, row] = [6, y + row, 0];
    const at = { ...word, x: x + word.width / 2, y: y + word.height / 2 };
    x += word.width;
    row = Math.max(row, word.height);
    return at;
  });
  return { height: Math.max(220, Math.ceil(y + row + 6)), words: placed };
}

/** Places the fifteen heaviest words, the heavier the larger, none over another. */
export function layoutWordCloud(
  keywords: readonly CloudWord[],
  measure: Measure,
  given: number,
): { height: number; words: PlacedWord[] } {
  const width = Math.max(1, Math.floor(given || 320));
  const heaviest = [...keywords]
    .map(({ keyword, weight }) => ({ keyword: keyword.trim(), weight }))
    .filter(({ keyword }) => keyword)
    .sort((one, other) => other.weight - one.weight)
    .slice(0, 15);
  if (!heaviest.length) return { height: 0, words: [] };
  const least = heaviest[heaviest.length - 1].weight;
  const span = heaviest[0].weight - least || 1;
  const words = heaviest.map((word, rank) =>
    sized({ ...word, rank }, Math.round(SMALLEST + ((word.weight - least) / span) * STEPS), width, measure),
  );
  const first = Math.max(240, Math.min(300, Math.round(0.76 * width)));
  for (let height = first; height <= first + 160; height += 24) {
    const placed = spiral(words, width, height);
    if (placed) return { height, words: placed };
  }
  return flow(words, width);
}

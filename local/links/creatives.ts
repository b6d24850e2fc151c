/*
 * Loads the creatives from a CSV file once, when the module is first imported, and offers them for
 * lookup and in the service's own form. Ids follow the order of the rows, so a row put in the
 * middle shifts the ids of those after it. Dates are counted back from the time of loading.
 */
import { readFileSync } from 'node:fs';

export interface Creative {
  id: number;
  name: string;
  description: string;
  category: Category;
  /** How its page is laid out; "none" has no page yet. */
  layout: string;
  points: string[];
  createdAt: string;
}

export interface Category {
  id: number;
  name: string;
}

const FIRST_ID = 901;
const DAY_MS = 86_400_000;

/**
 * The heading row is dropped, and trim keeps a final line break from making an empty row.
 */
const [, ...lines] = readFileSync(new URL('./creatives.csv', import.meta.url), 'utf8')
  .trim()
  .split('\n');
/**
 * No quoting is understood: a cell can't contain a comma, and semicolons part its points.
 */
const rows = lines.map((line) => line.split(','));

export const categories: readonly Category[] = [...new Set(rows.map(([category]) => category))].map(
  (name, place) => ({ id: 11 + place, name }),
);

/** Latest first, their categories mixed. */
export const creatives: readonly Creative[] = rows
  .map(([category, layout, name, description, points], place) => ({
    id: FIRST_ID + place,
    name,
    description,
    category: categories.find((one) => one.name === category)!,
    layout,
    points: points.split(';'),
    createdAt: new Date(Date.now() - (((place * 7) % rows.length) + 1) * DAY_MS).toISOString(),
  }))
  .sort((one, other) => other.createdAt.localeCompare(one.createdAt));

/**
 * Compared as text, so 901 and "901" find the same one.
 */
export const findCreative = (id: unknown): Creative | undefined =>
  creatives.find((one) => `${one.id}` === `${id}`);

const FOLDER = '/trellin/files/creatives';

/** As the service writes it. */
export const describeCreative = ({ id, name, description, category, layout, createdAt }: Creative) => ({
  creativeId: id,
  creativeName: name,
  creativeDescription: description,
  creativeCategoryIds: [category.id],
  contentFormat: 'HTML',
  contentUrl: layout === 'none' ? null : `${FOLDER}/${id}.html`,
  isOfficial: true,
  isMine: false,
  shareCount: (id * 37) % 400,
  createdAt,
});

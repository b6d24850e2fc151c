import { type Fields, numberOf, textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { getLinkStatus } from '~/chat/partners/linkApi';
import { getFromLink, readPage, rowsIn } from '~/chat/partners/linkService';
import { creativePreviewUrl } from './creativePreviewUrl';

interface CreativeCategory {
  id: string;
  name: string;
  active: boolean;
  sortNo: number;
}

/** A ready-made page that advisors send to clients. */
export interface Creative {
  id: string;
  name: string;
  description: string;
  /** The names of its categories. */
  categories: string[];
  format: string;
  official: boolean;
  mine: boolean;
  shareCount: number;
  createdAt: string;
  /** "" without a page that may be shown. */
  previewUrl: string;
}

interface CreativePage {
  items: Creative[];
  hasMore: boolean;
}

/** Begins a chat about a creative of one's own; the braces become the skill's tag. */
export const creativeRemakePrompt =
  '{技能：金融服务看板生成器}使用技能做同款，说说你想怎么改，例如：替换内容、调整配色、修改布局...';

const MAX_PAGE_SIZE = 100;

const nameIn = (value: unknown) => (typeof value === 'string' ? value.trim() : '');

const readCategory = (row: Fields): CreativeCategory => ({
  id: textOf(row.creativeCategoryId),
  name: nameIn(row.categoryName),
  active: (row.status ?? 'ACTIVE') === 'ACTIVE',
  // Those without a number come last.
  sortNo: numberOf(row.sortNo) ?? Number.MAX_SAFE_INTEGER,
});

const categories = forAccount(async () => {
  const { rows } = await getFromLink('/creative-market/categories', readPage);
  return rows
    .map(readCategory)
    .filter(({ id, name, active }) => id && name && active)
    .sort((one, other) => one.sortNo - other.sortNo || one.name.localeCompare(other.name));
});

export const listCreativeCategories = (): Promise<CreativeCategory[]> => categories.get();

function readCreative(row: Fields, known: readonly CreativeCategory[]): Creative {
  const ids = Array.isArray(row.creativeCategoryIds) ? row.creativeCategoryIds.map(textOf) : [];
  return {
    id: textOf(row.creativeId),
    name: nameIn(row.creativeName),
    description: nameIn(row.creativeDescription),
    categories: ids.flatMap((id) => known.find((category) => category.id === id)?.name ?? []),
    format: textOf(row.contentFormat).toUpperCase() || 'HTML',
    official: row.isOfficial !== false,
    mine: row.isMine === true,
    shareCount: numberOf(row.shareCount) ?? 0,
    createdAt: nameIn(row.createdAt),
    previewUrl: creativePreviewUrl(row.contentUrl),
  };
}

/** Without the categories, creatives only lack the names of theirs. */
async function readCreatives(rows: readonly Fields[]): Promise<Creative[]> {
  const known = await listCreativeCategories().catch(() => []);
  return rows.map((row) => readCreative(row, known)).filter(({ id, name }) => id && name);
}

const pages = forAccount((page: number, pageSize: number, creativeCategoryId: string, keyword: string) =>
  getFromLink('/creative-market/creatives', readPage, {
    current: page,
    page,
    pageSize,
    creativeCategoryId,
    keyword,
    mine: false,
  }),
);

export async function listCreatives({
  page = 1,
  pageSize = 10,
  categoryId = '',
  keyword = '',
} = {}): Promise<CreativePage> {
  const size = Math.min(pageSize, MAX_PAGE_SIZE);
  const { rows, isFollowed } = await pages.get(page, size, categoryId, keyword.trim());
  return { items: await readCreatives(rows), hasMore: isFollowed(page, size) ?? rows.length === size };
}

/** Null for what isn't there, or no longer, and for users without links. */
export async function getCreative(
  id: string,
  { onlyMyShare = false }: { onlyMyShare?: boolean } = {},
): Promise<Creative | null> {
  if ((await getLinkStatus()) !== 'activated') return null;
  const rows = await getFromLink('/creative-market/creatives', (_data, reply) => rowsIn(reply) ?? [], {
    current: 1,
    page: 1,
    pageSize: 1,
    creativeId: id,
    ...(onlyMyShare ? { onlyMyShare } : { mine: false }),
  });
  return (await readCreatives(rows)).find((creative) => creative.id === id) ?? null;
}

/** After a change that the service made by itself, such as the activation of links. */
export function forgetCreatives(): void {
  categories.forget();
  pages.forget();
}

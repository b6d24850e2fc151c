import type { MemoryDocument } from '../../service/memoryApi';

/** These come first, in this order, and have names in the reader's language. */
export const MEMORY_CATEGORIES: Partial<Record<string, string>> = {
  profile: 'MemoryCategoryProfile',
  preferences: 'MemoryCategoryPreferences',
  entities: 'MemoryCategoryEntities',
  events: 'MemoryCategoryEvents',
  other: 'MemoryCategoryOther',
};

const ORDER = Object.keys(MEMORY_CATEGORIES);
/** Folders that tell what lies in them; with all others it is up to the service. */
const TELLING_FOLDERS = ['preferences', 'entities', 'events', 'notes', 'work'];
const PROFILE = 'profile.md';
const ABSTRACT_LENGTH = 120;

function categoryOf({ path, category }: MemoryDocument): string {
  if (path === PROFILE) return 'profile';
  const [folder] = path.split('/', 1);
  return TELLING_FOLDERS.includes(folder) ? folder : category || 'other';
}

const rankOf = (category: string) => (ORDER.includes(category) ? ORDER.indexOf(category) : ORDER.length);

export interface MemoryGroup {
  category: string;
  documents: MemoryDocument[];
}

/** What the service lists twice stands there once. */
export function groupMemories(documents: readonly MemoryDocument[]): MemoryGroup[] {
  const groups = new Map<string, MemoryDocument[]>();
  const seen = new Set<string>();
  for (const document of documents) {
    if (seen.has(document.path)) continue;
    seen.add(document.path);
    const category = categoryOf(document);
    groups.set(category, [...(groups.get(category) ?? []), document]);
  }
  return Array.from(groups, ([category, members]) => ({ category, documents: members })).sort(
    (a, b) => rankOf(a.category) - rankOf(b.category),
  );
}

/** The name of its file; "" for the profile, which has a name in the reader's language. */
export const memoryFileName = (path: string): string =>
  path === PROFILE ? '' : path.slice(path.lastIndexOf('/') + 1).replace(/\.md$/, '') || path;

/** The first words of a markdown text, without its signs. */
export function stripMarkdownAbstract(markdown: string): string {
  const text = markdown
    .replace(/\[([^\]]*)\]\([^)]*\)/g, '$1')
    .replace(/^#{1,6}[^\S\n]+/gm, '')
    .replace(/(\*{1,2})([^*\n]+)\1/g, '$2')
    .replace(/(_{1,2})([^_\n]+)\1/g, '$2')
    .replace(/^(?:[-*+]|\d+\.)[^\S\n]+/gm, '')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
  // By characters, not by halves of them.
  const letters = Array.from(text);
  return letters.length > ABSTRACT_LENGTH ? `${letters.slice(0, ABSTRACT_LENGTH).join('')}...` : text;
}

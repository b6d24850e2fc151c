import type { TagRecord } from '~/chat/tags/codec/TagSegment';

/**
 * A chip is a plain element among the words, with its record in an attribute: so it survives the clipboard, undo and
 * whatever else the browser does with the content. What it shows is drawn into a host inside it.
 */
export interface Chip {
  id: string;
  element: HTMLElement;
  host: HTMLElement;
  record: TagRecord;
}

const CHIP = '[data-type="tag"]';
/** A place for the caret behind a chip; never part of the text. */
export const CARET_SPACE = '\u200B';

const records = new WeakMap<Element, TagRecord | null>();
const opened = new WeakMap<Element, Chip>();

export const isChip = (node: Node | null): node is HTMLElement =>
  node instanceof HTMLElement && node.matches(CHIP);

export const chipsIn = (parent: ParentNode): HTMLElement[] => [...parent.querySelectorAll<HTMLElement>(CHIP)];

export const chipAround = (node: Node): HTMLElement | null | undefined =>
  (node instanceof Element ? node : node.parentElement)?.closest<HTMLElement>(CHIP);

/** Clipboards and undo lose some of these. */
function markChip(chip: HTMLElement): void {
  if (chip.contentEditable !== 'false') chip.contentEditable = 'false';
  chip.classList.add('orvex-tag-input-placeholder');
}

export function createChip(record: TagRecord): HTMLElement {
  const chip = document.createElement('span');
  chip.dataset.type = 'tag';
  chip.dataset.tagData = encodeURIComponent(JSON.stringify(record));
  chip.dataset.tagId = `tag-${Date.now()}-${Math.random().toString(36).slice(2, 9)}`;
  markChip(chip);
  // Browsers lose their way around elements that show nothing.
  chip.textContent = record.label || CARET_SPACE;
  return chip;
}

/** For the clipboard: the mark and the record say everything. */
export function emptyChip(chip: HTMLElement): void {
  chip.textContent = '';
  markChip(chip);
}

function decodeRecord(chip: HTMLElement): TagRecord | null {
  try {
    const record: TagRecord = JSON.parse(decodeURIComponent(chip.dataset.tagData ?? ''));
    return record.id !== undefined && record.type && record.label !== undefined ? record : null;
  } catch (error) {
    console.error('Failed to parse tag data', error);
    return null;
  }
}

/** Null when another page put something unreadable there. */
export function chipRecord(chip: HTMLElement): TagRecord | null {
  let record = records.get(chip);
  if (record === undefined) {
    record = decodeRecord(chip);
    records.set(chip, record);
  }
  return record;
}

/**
 * The same chip as long as it is in place. Its host is the editor's own, so that the drawing never meets a node that
 * the browser has moved or removed.
 */
export function openChip(element: HTMLElement): Chip {
  markChip(element);
  const known = opened.get(element);
  if (known?.host.parentNode === element) return known;
  const host = document.createElement('span');
  element.textContent = '';
  element.append(host);
  const id = element.dataset.tagId ?? '';
  const record = chipRecord(element) ?? { id, type: 'unknown', label: 'Invalid Tag' };
  const chip = { id, element, host, record };
  opened.set(element, chip);
  return chip;
}

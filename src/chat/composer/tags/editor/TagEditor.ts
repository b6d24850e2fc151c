import { parseTagSegments } from '~/chat/tags/codec/parseTagSegments';
import type { TagRecord, TagSegment } from '~/chat/tags/codec/TagSegment';
import { normalizeSegmentText } from '~/chat/tags/codec/tagTexts';
import { type Chip, chipAround, chipsIn, isChip, openChip } from './chips';
import { type ContentPoint, contentText, pointAtPosition, positionOfPoint } from './contentPieces';
import { renderSegments } from './renderSegments';
import type { TextFieldElement, TextStretch } from './TextFieldElement';

interface TagEditorSettings {
  /** The language that skills are written in. */
  language: string;
  includeExperts: boolean;
  isDisabled: boolean;
  maxLength: number;
  /** The text has changed, and not because the owner said so. */
  onText: (text: string) => void;
  onChips: (chips: Chip[]) => void;
}

const isInvisible = (text: string) => !normalizeSegmentText(text);

function select(range: Range): void {
  const selection = getSelection();
  selection?.removeAllRanges();
  selection?.addRange(range);
}

/** The chip directly beside a caret. What stands between them is there for the caret alone. */
function chipBeside(
  { startContainer: node, startOffset: offset }: Range,
  side: 'before' | 'behind',
): HTMLElement | undefined {
  const step = side === 'before' ? 'previousSibling' : 'nextSibling';
  let next: Node | null;
  if (node instanceof Text) {
    if (!isInvisible(side === 'before' ? node.data.slice(0, offset) : node.data.slice(offset)))
      return undefined;
    next = node[step];
  } else {
    next = node.childNodes[side === 'before' ? offset - 1 : offset];
  }
  while (next instanceof Text && isInvisible(next.data)) next = next[step];
  return isChip(next) ? next : undefined;
}

/**
 * Text with chips in an element whose children belong to the browser: it types, deletes and undoes there by itself,
 * and after every change the text is read anew from what it has left. Changes of our own go through its editing
 * commands, so that it can undo them as well.
 */
export class TagEditor {
  /**
   * An input method is at work: its text is read, but the content is its own. Changes of ours end that, and the
   * browser says nothing of it.
   */
  isComposing = false;

  element!: TextFieldElement;

  private settings: TagEditorSettings = {
    language: 'zh-CN',
    includeExperts: false,
    isDisabled: false,
    maxLength: Infinity,
    onText: () => {},
    onChips: () => {},
  };
  /** As last reported or shown. */
  private text = '';
  private chips: Chip[] = [];
  /** Chips that the deletion under way takes along, whatever the browser makes of it. */
  private doomed: HTMLElement[] = [];
  /** WebKit asks about our own commands as if the user had given them. */
  private isCommanding = false;

  /** The element's ref: it comes before the first text. Its owner finds there what a text area has. */
  attach = (element: HTMLElement | null): void => {
    if (!element || element === this.element) return;
    element.addEventListener('beforeinput', this.beforeInput);
    // Before the chips, which keep their clicks to themselves.
    element.addEventListener('click', this.leaveChip, true);
    element.addEventListener('compositionstart', () => (this.isComposing = true));
    element.addEventListener('compositionend', () => (this.isComposing = false));
    this.element = Object.defineProperties(element, {
      value: { get: this.read },
      disabled: { get: () => this.isDisabled },
      selectionStart: { get: () => this.caretPosition('start') },
      selectionEnd: { get: () => this.caretPosition('end') },
      setSelectionRange: { value: this.selectStretch },
      insertTag: { value: this.insertTag },
    }) as TextFieldElement;
  };

  configure(settings: TagEditorSettings): void {
    this.settings = settings;
  }

  get isDisabled(): boolean {
    return this.settings.isDisabled;
  }

  /** No chip may come or go now. */
  get isLocked(): boolean {
    return this.isComposing || this.isDisabled;
  }

  private read = () => contentText(this.element, this.settings.language);

  /** Takes over the owner's text, unless it is the one that stands here. */
  take(value: string): void {
    if (value !== this.text) this.show(value, value.length);
  }

  private show(value: string, caret: number): void {
    const hasFocus = document.activeElement === this.element;
    this.isComposing = false;
    this.element.textContent = '';
    this.element.append(renderSegments(this.parse(value)));
    this.text = value;
    // Reports the text where a tag was written in another way than ours.
    this.refresh();
    if (hasFocus) this.selectStretch(caret);
  }

  private parse(text: string): TagSegment[] {
    return parseTagSegments(text, { includeExperts: this.settings.includeExperts });
  }

  /** Reads the content after a change of any kind. */
  refresh(): void {
    if (!this.isComposing) this.collectChips();
    const text = this.read();
    const isTooLong = text.length >= this.settings.maxLength;
    if (text === this.text || (isTooLong && this.isComposing)) return;
    const kept = this.text;
    this.text = text;
    this.settings.onText(text);
    if (isTooLong) this.show(kept, this.caretPosition('end') - (text.length - kept.length));
  }

  private collectChips(): void {
    this.doomed.forEach((chip) => chip.remove());
    this.doomed = [];
    const chips = chipsIn(this.element).map(openChip);
    if (chips.length === this.chips.length && chips.every((chip, index) => chip === this.chips[index]))
      return;
    this.chips = chips;
    this.settings.onChips(chips);
  }

  /** The selection, if it lies here. Chips are taken whole. */
  selectedRange(): Range | undefined {
    const selection = getSelection();
    const range = selection?.rangeCount ? selection.getRangeAt(0).cloneRange() : undefined;
    if (!range || !this.element.contains(range.commonAncestorContainer)) return undefined;
    const [first, last] = [chipAround(range.startContainer), chipAround(range.endContainer)];
    if (last) range.setEndAfter(last);
    if (first) range.setStartBefore(first);
    return range;
  }

  private caretPosition(edge: 'start' | 'end'): number {
    const range = this.selectedRange();
    if (!range) return this.read().length;
    const point: ContentPoint =
      edge === 'start'
        ? { node: range.startContainer, offset: range.startOffset }
        : { node: range.endContainer, offset: range.endOffset };
    return positionOfPoint(this.element, point, this.settings.language);
  }

  private selectStretch = (start: number, end = start): void => {
    const range = document.createRange();
    const from = pointAtPosition(this.element, start, this.settings.language);
    const to = pointAtPosition(this.element, end, this.settings.language);
    range.setStart(from.node, from.offset);
    range.setEnd(to.node, to.offset);
    select(range);
  };

  /** A tap on a chip is meant for the text: the caret goes to the side of the chip that is nearer. */
  private leaveChip = ({ target, clientX }: MouseEvent): void => {
    const chip = target instanceof Element && !target.closest('button') && chipAround(target);
    if (!chip || this.isLocked || !getSelection()?.isCollapsed) return;
    const { left, width } = chip.getBoundingClientRect();
    const range = document.createRange();
    range.selectNode(chip);
    range.collapse(clientX < left + width / 2);
    select(range);
  };

  private command(name: string, html?: string): boolean {
    this.isCommanding = true;
    this.isComposing = false;
    const isDone = document.execCommand(name, false, html);
    this.isCommanding = false;
    return isDone;
  }

  /** Puts segments in the place of a range; the caret goes behind them. */
  private insert(segments: TagSegment[], range: Range): void {
    const holder = document.createElement('div');
    holder.append(renderSegments(segments));
    this.element.focus();
    select(range);
    if (!this.command('insertHTML', holder.innerHTML)) {
      const content = document.createDocumentFragment();
      content.append(...holder.childNodes);
      range.deleteContents();
      range.insertNode(content);
      range.collapse(false);
      select(range);
    }
    this.refresh();
  }

  insertText(text: string, range: Range): void {
    if (text) this.insert(this.parse(text), range);
  }

  insertTagAt(tag: TagRecord, range: Range): void {
    this.insert([{ type: 'tag', tag }], range);
  }

  private insertTag = (tag: TagRecord, stretch?: TextStretch): boolean => {
    if (this.isLocked) return false;
    if (stretch) this.selectStretch(stretch.start, stretch.end);
    const range = this.selectedRange();
    if (range) this.insertTagAt(tag, range);
    return Boolean(range);
  };

  delete(range: Range): void {
    this.element.focus();
    select(range);
    if (!this.command('delete')) range.deleteContents();
    this.refresh();
  }

  removeChip = (chip: HTMLElement): void => {
    if (this.isLocked || !this.element.contains(chip)) return;
    const range = document.createRange();
    range.selectNode(chip);
    const next = chip.nextSibling;
    if (next instanceof Text && isInvisible(next.data[0])) range.setEnd(next, 1);
    this.delete(range);
  };

  /** What is typed or deleted goes before the invisible characters, so that each chip keeps its own. */
  private leaveCaretSpace(): void {
    const { anchorNode: node, anchorOffset, isCollapsed } = getSelection()!;
    if (!isCollapsed || !(node instanceof Text)) return;
    const text = node.data.slice(0, anchorOffset).replace(/\u200B+$/, '');
    if (text.length < anchorOffset) getSelection()?.collapse(node, text.length);
  }

  /**
   * Keyboards on Android name no key, so that a deletion shows only here. The ones that touch chips are ours: a
   * browser would first delete the invisible character behind a chip, and may leave halves of a selection.
   */
  private beforeInput = (event: InputEvent): void => {
    const { inputType } = event;
    if (this.isCommanding || this.isComposing) return;
    this.leaveCaretSpace();
    // No bold words.
    if (inputType.startsWith('format')) event.preventDefault();
    if (inputType === 'insertParagraph') {
      event.preventDefault();
      this.command('insertLineBreak');
    }
    if (!inputType.startsWith('delete')) return;
    const range = this.selectedRange();
    if (!range) return;
    if (range.collapsed) {
      const chip =
        (inputType === 'deleteContentBackward' && chipBeside(range, 'before')) ||
        (inputType === 'deleteContentForward' && chipBeside(range, 'behind'));
      if (!chip) return;
      range.selectNode(chip);
    }
    if (event.cancelable) {
      event.preventDefault();
      this.delete(range);
    } else {
      this.doomed = chipsIn(this.element).filter((chip) => range.intersectsNode(chip));
    }
  };
}

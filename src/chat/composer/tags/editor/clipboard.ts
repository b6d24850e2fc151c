import type { ClipboardEvent } from 'react';
import { tagText } from '~/chat/tags/codec/serializeTagSegments';
import { normalizeSegmentText } from '~/chat/tags/codec/tagTexts';
import { chipRecord, chipsIn, emptyChip, isChip } from './chips';
import { contentText } from './contentPieces';
import type { TagEditor } from './TagEditor';

/** Marks a copy as the editor's own: its plain text then says everything. */
const OWN_TYPE = 'application/x-tag-input';
/** The form in which every agent and every page of ours knows skills. */
const LOCALE = 'zh-CN';

const WITHOUT_TEXT = /^(STYLE|SCRIPT|HEAD|TITLE|META|LINK|NOSCRIPT|TEMPLATE|XML)$/i;
const ENDS_LINE = /^(DIV|P|LI|BR|H\d|TR)$/;
/** How the source of a page is broken into lines is no part of its text. */
const SOURCE_BREAK = /^\s*\n\s*$/;

export function handleCopy(editor: TagEditor, event: ClipboardEvent): void {
  const range = editor.selectedRange();
  if (!range || range.collapsed) return;
  const holder = document.createElement('div');
  holder.append(range.cloneContents());
  chipsIn(holder).forEach(emptyChip);
  event.preventDefault();
  event.clipboardData.setData('text/html', holder.innerHTML);
  event.clipboardData.setData('text/plain', contentText(holder, LOCALE));
  event.clipboardData.setData(OWN_TYPE, '1');
}

export function handleCut(editor: TagEditor, event: ClipboardEvent): void {
  event.preventDefault();
  const range = editor.selectedRange();
  if (editor.isDisabled || !range) return;
  handleCopy(editor, event);
  if (!range.collapsed) editor.delete(range);
}

/** The words of another page, with the chips of another editor as tags. Its markup is read where nothing runs or loads. */
function textOfHtml(html: string): string {
  let text = '';
  const visit = (node: Node) => {
    if (node instanceof Text) {
      if (!SOURCE_BREAK.test(node.data)) text += node.data;
    } else if (isChip(node)) {
      const record = chipRecord(node);
      if (record) text += tagText(record, LOCALE);
    } else if (!WITHOUT_TEXT.test(node.nodeName)) {
      node.childNodes.forEach(visit);
      if (/^T[DH]$/.test(node.nodeName) && node.nextSibling) text += '\t';
      if (ENDS_LINE.test(node.nodeName) && !text.endsWith('\n')) text += '\n';
    }
  };
  visit(new DOMParser().parseFromString(html, 'text/html').body);
  return normalizeSegmentText(text.replace(/^\n+|\n+$/g, ''));
}

export function handlePaste(editor: TagEditor, event: ClipboardEvent): void {
  event.preventDefault();
  const range = editor.selectedRange();
  if (editor.isDisabled || !range) return;
  const { clipboardData } = event;
  const isOwn = clipboardData.getData(OWN_TYPE) === '1';
  const plain = clipboardData.getData('text/plain').replace(/\r\n?/g, '\n').trim();
  editor.insertText((!isOwn && textOfHtml(clipboardData.getData('text/html'))) || plain, range);
}

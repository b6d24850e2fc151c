/*
 * Draws a small badge, hidden from screen readers: known extensions take letters and a colour
 * class from a table, others just their own beginning.
 */
import { translate } from '~/i18n/translate';
import './FileBadge.css';

/**
 * The keys are upper case, as extensionOf gives them.
 */
const KINDS: Partial<Record<string, [letters: string, kind: string]>> = {
  XLSX: ['X', 'is-sheet'],
  XLS: ['X', 'is-sheet'],
  DOCX: ['W', 'is-document'],
  DOC: ['W', 'is-document'],
  PDF: ['PDF', 'is-pdf'],
};

/** Tells by letters and colour what kind of file it is. */
export function FileBadge({ extension }: { extension: string }) {
  // "JSON" isn't listed and shows "JSO"; an empty extension shows the translated word for a file.
  const [letters, kind] = KINDS[extension] ?? [extension.slice(0, 3) || translate('work.file'), ''];
  return (
    <span className={`orvex-work-file-badge ${kind}`} aria-hidden="true">
      {letters}
    </span>
  );
}

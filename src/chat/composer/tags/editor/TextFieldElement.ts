import type { TagRecord } from '~/chat/tags/codec/TagSegment';

/** What a text area offers its owner; the chip editor's element offers the same, and takes chips. */
export interface TextFieldElement extends HTMLElement {
  readonly value: string;
  readonly disabled: boolean;
  /** Positions count in the question's text, so that a chip is as long as its tag. */
  readonly selectionStart: number;
  readonly selectionEnd: number;
  setSelectionRange(start: number, end: number): void;
  /** False when there is no place for it now. */
  insertTag?: (record: TagRecord, stretch?: TextStretch) => boolean;
}

export interface TextStretch {
  start: number;
  end: number;
}

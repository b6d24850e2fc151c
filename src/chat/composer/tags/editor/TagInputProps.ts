import type { HTMLAttributes, Ref, RefObject } from 'react';
import type { TaggedExpert } from '~/chat/tags/codec/TagSegment';
import type { TagTrigger } from '../menu/TagTrigger';
import type { TaggedStock } from '~/chat/tags/StockTag';
import type { FieldSize } from './fitField';
import type { TextFieldElement } from './TextFieldElement';

export interface TagInputHandle {
  readonly textareaRef: RefObject<TextFieldElement | null>;
  focus: () => void;
  blur: () => void;
  /** Missing while the field shows plain text. */
  readonly insertTag: TextFieldElement['insertTag'];
}

/** Other attributes go onto the element. */
export interface TextFieldProps extends Omit<
  HTMLAttributes<HTMLElement>,
  'onChange' | 'placeholder' | 'children'
> {
  /** The question's text. */
  value?: string;
  onChange?: (text: string, event: { target: TextFieldElement; currentTarget: TextFieldElement }) => void;
  placeholder?: string;
  disabled?: boolean;
}

export interface ChipOptions {
  /** A text of this length is told to the owner, and then taken back. */
  maxLength?: number;
  /** Skills, securities and experts are chips that can be closed, and `mentions` offer candidates. */
  inlineTags?: boolean;
  expertOptions?: readonly TaggedExpert[];
  mentions?: readonly TagTrigger[];
  /** The language that skills are written in. */
  language?: string;
  /** Kinds of securities by their codes: the text doesn't tell them. */
  stockDisplayByCode?: Partial<Record<string, Pick<TaggedStock, 'securityType' | 'securityCategory'>>>;
}

export interface TagInputProps extends TextFieldProps, ChipOptions {
  ref?: Ref<TagInputHandle>;
  /** Grows with its text up to `maxRows` lines. */
  autoHeight?: boolean;
  maxRows?: number;
  /** Where the style gives none in pixels. */
  lineHeight?: number;
  onHeightChange?: (size: FieldSize) => void;
}

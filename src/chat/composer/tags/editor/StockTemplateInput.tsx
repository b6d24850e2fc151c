import {
  type CompositionEvent,
  type KeyboardEvent,
  type Ref,
  type SyntheticEvent,
  useImperativeHandle,
  useLayoutEffect,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import type { TagTrigger } from '../menu/TagTrigger';
import { useInlineTagMenu } from '../menu/useInlineTagMenu';
import type { Chip } from './chips';
import { handleCopy, handleCut, handlePaste } from './clipboard';
import './StockTemplateInput.css';
import { stepCaret } from './stepCaret';
import { TagChip } from './TagChip';
import { TagEditor } from './TagEditor';
import type { ChipOptions, TextFieldProps } from './TagInputProps';
import type { TextFieldElement } from './TextFieldElement';

interface StockTemplateInputProps extends TextFieldProps, ChipOptions {
  fieldRef: Ref<TextFieldElement>;
}

const NO_MENTIONS: readonly TagTrigger[] = [];

/** The field for a question that holds chips. It behaves like a text area with the question's text. */
export function StockTemplateInput({
  fieldRef,
  value = '',
  onChange,
  placeholder,
  disabled = false,
  className = '',
  maxLength = Infinity,
  inlineTags = false,
  expertOptions,
  mentions = NO_MENTIONS,
  language = 'zh-CN',
  stockDisplayByCode,
  onBlur,
  onKeyDown,
  onSelect,
  onCompositionStart,
  onCompositionEnd,
  ...attributes
}: StockTemplateInputProps) {
  const [editor] = useState(() => new TagEditor());
  const [chips, setChips] = useState<Chip[]>([]);
  const menu = useInlineTagMenu({ editor, mentions, isEnabled: inlineTags && !disabled });

  useImperativeHandle(fieldRef, () => editor.element, [editor]);
  useLayoutEffect(() => {
    editor.configure({
      language,
      includeExperts: inlineTags,
      isDisabled: disabled,
      maxLength,
      onText: (text) => onChange?.(text, { target: editor.element, currentTarget: editor.element }),
      onChips: setChips,
    });
  }, [editor, language, inlineTags, disabled, maxLength, onChange]);
  useLayoutEffect(() => editor.take(value), [editor, value]);

  const refresh = () => {
    editor.refresh();
    if (!editor.isComposing) menu.check();
  };
  const select = (event: SyntheticEvent<HTMLElement>) => {
    menu.check();
    onSelect?.(event);
  };
  const keyDown = (event: KeyboardEvent<HTMLElement>) => {
    // Keys that only steer an input method.
    if (inlineTags && (editor.isComposing || event.nativeEvent.isComposing || event.keyCode === 229)) return;
    if (menu.keyDown(event)) return;
    onKeyDown?.(event);
    if (!event.defaultPrevented && stepCaret(editor.element, event)) event.preventDefault();
  };

  return (
    <>
      <div
        {...attributes}
        ref={editor.attach}
        className={`orvex-stock-template-input ${className}`}
        role="textbox"
        tabIndex={0}
        contentEditable={!disabled}
        suppressContentEditableWarning
        aria-multiline="true"
        aria-disabled={disabled}
        data-inline-tags={inlineTags || undefined}
        data-placeholder={placeholder}
        data-empty={!value}
        {...menu.editorProps}
        onInput={refresh}
        onSelect={select}
        onKeyUp={select}
        onMouseUp={select}
        onTouchEnd={menu.check}
        onKeyDown={keyDown}
        onBlur={(event) => {
          menu.onBlur(event);
          onBlur?.(event);
        }}
        onCompositionStart={(event: CompositionEvent<HTMLElement>) => {
          menu.close();
          onCompositionStart?.(event);
        }}
        onCompositionEnd={(event: CompositionEvent<HTMLElement>) => {
          refresh();
          onCompositionEnd?.(event);
        }}
        onCopy={(event) => handleCopy(editor, event)}
        onCut={(event) => handleCut(editor, event)}
        onPaste={(event) => handlePaste(editor, event)}
        onDrop={(event) => event.preventDefault()}
      />
      {chips.map((chip) =>
        createPortal(
          <TagChip
            chip={chip}
            language={language}
            disabled={disabled}
            expertOptions={expertOptions}
            stockDisplayByCode={stockDisplayByCode}
            onClose={inlineTags ? editor.removeChip : undefined}
          />,
          chip.host,
          chip.id,
        ),
      )}
      {menu.menu}
    </>
  );
}

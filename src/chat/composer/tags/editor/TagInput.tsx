import {
  type FocusEvent,
  type RefObject,
  useCallback,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { fitField } from './fitField';
import './TagInput.css';
import type { TagInputProps } from './TagInputProps';
import type { TextFieldElement } from './TextFieldElement';

const STOCK_TAG = /\{\s*股票\s*[:：]\s*[^}]+\}/;

type EditorModule = typeof import('./StockTemplateInput');
let loaded: EditorModule | undefined;

/** Few questions hold chips: their editor comes with the first one. Until then, or without it, tags are text. */
function useEditorModule(
  isNeeded: boolean,
  field: RefObject<TextFieldElement | null>,
): EditorModule | undefined {
  const [module, setModule] = useState(loaded);
  useEffect(() => {
    if (!isNeeded || module) return undefined;
    // Taken away from an input method, the field would keep the letters beside their word.
    let composed = Promise.resolve();
    const compose = ({ target }: Event) => {
      composed = new Promise((resolve) => {
        target?.addEventListener('compositionend', () => setTimeout(resolve), { once: true });
      });
    };
    const element = field.current;
    element?.addEventListener('compositionstart', compose);
    import('./StockTemplateInput').then(
      async (arrived) => {
        loaded = arrived;
        await composed;
        setModule(arrived);
      },
      (error: unknown) => console.error('[composer] The chip editor failed to load', error),
    );
    return () => element?.removeEventListener('compositionstart', compose);
  }, [isNeeded, module, field]);
  return isNeeded ? module : undefined;
}

/** The field for a question: a plain text area until the text holds something that is shown as a chip. */
export function TagInput({
  ref,
  autoHeight = true,
  maxRows = 4,
  lineHeight = 24,
  onHeightChange,
  maxLength,
  inlineTags = false,
  expertOptions,
  mentions,
  language,
  stockDisplayByCode,
  ...props
}: TagInputProps) {
  const { value = '', onChange, onFocus, onBlur, placeholder, className = '' } = props;
  const field = useRef<TextFieldElement>(null);
  const attach = useCallback((element: TextFieldElement | null) => {
    field.current = element;
  }, []);
  const [hasFocus, setHasFocus] = useState(false);
  const [hadChips, setHadChips] = useState(false);
  // Nobody's field is exchanged while they write in it, except for the first chip.
  const hasChips = inlineTags || STOCK_TAG.test(value) || (hadChips && (hasFocus || value !== ''));
  if (hasChips !== hadChips) setHadChips(hasChips);
  const editor = useEditorModule(hasChips, field);

  // Always the same one: what stands elsewhere on the page may look for the field before this has been drawn again.
  useImperativeHandle(
    ref,
    () => ({
      textareaRef: field,
      focus: () => field.current?.focus(),
      blur: () => field.current?.blur(),
      get insertTag() {
        return field.current?.insertTag;
      },
    }),
    [],
  );

  const keepFocus = useEffectEvent(() => {
    if (!hasFocus) return;
    field.current?.focus();
    field.current?.setSelectionRange(value.length, value.length);
  });
  useLayoutEffect(() => keepFocus(), [editor]);

  const fit = useEffectEvent(() => {
    // On a page that isn't shown nothing has a height.
    if (field.current?.clientWidth) onHeightChange?.(fitField(field.current, maxRows, lineHeight));
  });
  const [width, setWidth] = useState(0);
  useEffect(() => {
    const element = field.current;
    if (!autoHeight || !element || typeof ResizeObserver === 'undefined') return undefined;
    const observer = new ResizeObserver(() => setWidth(element.clientWidth));
    observer.observe(element);
    return () => observer.disconnect();
  }, [autoHeight, editor]);
  useEffect(() => {
    if (!autoHeight) return undefined;
    const frame = requestAnimationFrame(() => fit());
    return () => cancelAnimationFrame(frame);
  }, [autoHeight, value, editor, width]);

  const shared = {
    ...props,
    value,
    className: `multi-line-input ${className}`,
    'aria-label': placeholder,
    onFocus: (event: FocusEvent<HTMLElement>) => {
      setHasFocus(true);
      onFocus?.(event);
    },
    onBlur: (event: FocusEvent<HTMLElement>) => {
      setHasFocus(false);
      onBlur?.(event);
    },
  };
  if (!editor)
    return (
      <textarea
        {...shared}
        ref={attach}
        rows={1}
        onChange={(event) => onChange?.(event.target.value, event)}
      />
    );
  const chipOptions = { maxLength, inlineTags, expertOptions, mentions, language, stockDisplayByCode };
  return <editor.StockTemplateInput {...shared} {...chipOptions} fieldRef={attach} />;
}

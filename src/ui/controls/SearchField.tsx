import { type InputHTMLAttributes, type Ref, useEffect, useRef } from 'react';
import { translate } from '~/i18n/translate';
import { Icon } from '../icons/Icon';
import { isComposingKey } from '../isComposingKey';
import './SearchField.css';
import { IconButton } from './IconButton';

interface SearchFieldProps extends Omit<
  InputHTMLAttributes<HTMLInputElement>,
  'value' | 'onChange' | 'onSubmit'
> {
  /** What is searched: the field's name and its placeholder. */
  label: string;
  value: string;
  clearLabel?: string;
  /** Hears of every letter, also of those that an input method still composes. */
  onChange: (text: string) => void;
  /** Hears of the trimmed words when typing pauses, and at once of Enter and of an emptied field. */
  onSearch?: (words: string) => void;
  /** How long typing pauses before that. */
  pauseMs?: number;
  /** Names the magnifying glass as a button, for words that may be searched for again. */
  submitLabel?: string;
  /** Hears of Enter and of that button, after `onSearch`. */
  onSubmit?: () => void;
  ref?: Ref<HTMLInputElement>;
}

/** A field to search by words. `className` names the input itself. */
export function SearchField({
  label,
  value,
  clearLabel = translate('clearSearchKeyword'),
  onChange,
  onSearch,
  pauseMs = 300,
  submitLabel,
  onSubmit,
  className = '',
  ref,
  ...input
}: SearchFieldProps) {
  const field = useRef<HTMLDivElement>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const search = useRef(onSearch);
  useEffect(() => {
    search.current = onSearch;
  });
  useEffect(() => () => clearTimeout(timer.current), []);

  const searchAfter = (text: string, pause: number) => {
    clearTimeout(timer.current);
    const words = text.trim();
    if (pause && words) timer.current = setTimeout(() => search.current?.(words), pause);
    else search.current?.(words);
  };
  const submit = () => {
    const typed = field.current?.querySelector('input');
    searchAfter(typed?.value ?? '', 0);
    onSubmit?.();
    // Closes the keyboard, which covers half of what was found.
    typed?.blur();
  };
  const clear = () => {
    onChange('');
    searchAfter('', 0);
    field.current?.querySelector('input')?.focus({ preventScroll: true });
  };

  return (
    <div ref={field} className="orvex-search-field">
      {submitLabel ? (
        <IconButton icon="search" label={submitLabel} onClick={submit} />
      ) : (
        <Icon name="search" size={18} />
      )}
      <input
        type="search"
        enterKeyHint="search"
        autoComplete="off"
        placeholder={label}
        aria-label={label}
        {...input}
        ref={ref}
        className={`orvex-search-field__input ${className}`.trim()}
        value={value}
        onChange={({ target, nativeEvent }) => {
          onChange(target.value);
          if (!(nativeEvent as InputEvent).isComposing) searchAfter(target.value, pauseMs);
        }}
        onCompositionEnd={({ currentTarget }) => searchAfter(currentTarget.value, pauseMs)}
        onKeyDown={(event) => {
          if (isComposingKey(event.nativeEvent)) return;
          if (event.key === 'Enter') submit();
          input.onKeyDown?.(event);
        }}
      />
      {value && <IconButton icon="close" label={clearLabel} onClick={clear} />}
    </div>
  );
}

import { useContext, useEffect, useRef, useState } from 'react';
import { Icon } from '~/ui/icons/Icon';
import { SuggestionContext } from './EmptyReporter';

interface PickerHeaderProps {
  title: string;
  searchLabel: string;
  keyword?: string;
  setKeyword?: (keyword: string) => void;
  onClose?: () => void;
  searchTestId?: string;
}

/** Title with the way back, and a search field on request. Within the text box's popover one searches by typing on. */
export function PickerHeader({
  title,
  searchLabel,
  keyword = '',
  setKeyword,
  onClose,
  searchTestId,
}: PickerHeaderProps) {
  const { isInline } = useContext(SuggestionContext);
  const input = useRef<HTMLInputElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const isSearching = isOpen || !!keyword.trim();
  // Whoever clears the text goes on searching.
  if (isSearching && !isOpen) setIsOpen(true);

  useEffect(() => {
    if (isSearching) input.current?.focus({ preventScroll: true });
  }, [isSearching]);

  if (isInline) return null;
  const toggle = () => {
    setIsOpen(!isSearching);
    if (isSearching) setKeyword?.('');
  };
  return (
    <>
      <div className="composer-expert-header">
        <button type="button" className="composer-add-title" onClick={() => onClose?.()}>
          <Icon name="back" />
          {title}
        </button>
        <button
          type="button"
          className="composer-expert-search-toggle"
          aria-label={searchLabel}
          aria-expanded={isSearching}
          onClick={toggle}
        >
          <Icon name="search" />
        </button>
      </div>
      {isSearching && (
        <input
          ref={input}
          className="composer-search-input composer-expert-search"
          type="search"
          enterKeyHint="search"
          aria-label={searchLabel}
          placeholder={searchLabel}
          value={keyword}
          data-testid={searchTestId}
          onChange={(event) => setKeyword?.(event.target.value)}
        />
      )}
    </>
  );
}

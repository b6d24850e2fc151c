/*
 * Draws a picker's title, which doubles as the way back, and a search field that a toggle shows
 * and hides. The caller owns the keyword; only whether the field is open is kept here. Inside an
 * inline suggestion nothing is drawn at all.
 */
import { useContext, useEffect, useRef, useState } from 'react';
import { IconButton } from '~/ui/controls/IconButton';
import { SearchField } from '~/ui/controls/SearchField';
import { Icon } from '~/ui/icons/Icon';
import { SuggestionContext } from './EmptyReporter';
import './pickers.css';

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
  // A keyword set from outside opens the field too: with "tax" and isOpen false this is true, and
  // the next line then stores it.
  const isSearching = isOpen || !!keyword.trim();
  // Whoever clears the text goes on searching.
  if (isSearching && !isOpen) setIsOpen(true);

  useEffect(() => {
    if (isSearching) input.current?.focus({ preventScroll: true });
  }, [isSearching]);

  // Only after the hooks, which have to run in the same order at each render.
  if (isInline) return null;
  // Closing must also empty the keyword, because one left over would open the field again at the
  // next render.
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
        <IconButton
          className="composer-expert-search-toggle"
          icon="search"
          label={searchLabel}
          aria-expanded={isSearching}
          onClick={toggle}
        />
      </div>
      {isSearching && (
        <div className="composer-search">
          <SearchField
            ref={input}
            className="composer-expert-search"
            label={searchLabel}
            value={keyword}
            data-testid={searchTestId}
            onChange={(text) => setKeyword?.(text)}
          />
        </div>
      )}
    </>
  );
}

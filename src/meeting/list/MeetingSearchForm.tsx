import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { SearchField } from '~/ui/controls/SearchField';
import './MeetingTopNavigation.css';

interface MeetingSearchFormProps {
  /** By which the list is narrowed down, or "". */
  keyword: string;
  onSearch: (keyword: string) => void;
  onClose: () => void;
}

/** Narrows the list below down by a word. */
export function MeetingSearchForm({ keyword, onSearch, onClose }: MeetingSearchFormProps) {
  const { t } = useTranslation();
  const [typed, setTyped] = useState({ keyword, text: keyword });
  // Whoever changes the word elsewhere sees it here.
  const { text } = typed.keyword === keyword ? typed : { text: keyword };
  const type = (next: string) => setTyped({ keyword, text: next });
  return (
    <div role="search" className="meeting-navigation__row">
      <SearchField
        // Not when it has opened by itself, for a word that is there.
        autoFocus={!keyword}
        label={t('meeting.search.placeholder')}
        clearLabel={t('meeting.action.clearSearch')}
        submitLabel={t('meeting.search.submit')}
        value={text}
        onChange={type}
        // Only what is sent off counts, and an emptied field.
        onSearch={(words) => !words && onSearch('')}
        onSubmit={() => {
          type(text.trim());
          onSearch(text.trim());
        }}
        onKeyDown={({ key }) => key === 'Escape' && onClose()}
      />
      <Button isSmall aria-label={t('meeting.search.cancel')} onClick={onClose}>
        {t('meeting.action.cancel')}
      </Button>
    </div>
  );
}

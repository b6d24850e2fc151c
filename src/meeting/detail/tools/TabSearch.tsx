import { useTranslation } from 'react-i18next';
import { SearchField } from '~/ui/controls/SearchField';
import { useLayer } from '~/ui/layer/useLayer';
import './TabSearch.css';

interface TabSearchProps {
  query: string;
  onChange: (query: string) => void;
  onClose: () => void;
  matchCount: number;
  /** Brings the first place into sight. */
  showFirst: () => void;
}

/** Finds a phrase in what a tab shows. */
export function TabSearch({ query, onChange, onClose, matchCount, showFirst }: TabSearchProps) {
  const { t } = useTranslation();
  useLayer(onClose);
  const count = t(matchCount ? 'meeting.action.matchCount' : 'meeting.action.noMatches', {
    count: matchCount,
  });
  return (
    <div className="meeting-tab-search" role="search">
      <div className="meeting-tab-search__field">
        <SearchField
          // It has just been asked for.
          autoFocus
          label={t('meeting.action.searchPlaceholder')}
          clearLabel={t('meeting.action.clearSearch')}
          value={query}
          onChange={onChange}
          onSearch={showFirst}
          onKeyDown={({ key }) => key === 'Escape' && onClose()}
        />
      </div>
      <button type="button" aria-label={t('meeting.action.closeSearch')} onClick={onClose}>
        {t('meeting.action.cancel')}
      </button>
      <p role="status">{query.trim() && count}</p>
    </div>
  );
}

import { useTranslation } from 'react-i18next';
import type { SecuritySearchHit } from '~/market/data/api/securitySearch';
import { useSecuritySearch } from '~/market/data/api/useSecuritySearch';
import { ListRow } from '~/ui/controls/ListRow';
import { SearchField } from '~/ui/controls/SearchField';
import { LoadState } from '~/ui/load/LoadState';

interface SecurityPickerProps {
  keyword: string;
  onSearch: (keyword: string) => void;
  onPick: (security: SecuritySearchHit) => void;
}

/** Searches for the security that an entry is about. */
export function SecurityPicker({ keyword, onSearch, onPick }: SecurityPickerProps) {
  const { t } = useTranslation();
  const { status, results, retry } = useSecuritySearch({ keyword });
  const isFound = status === 'success' && results.length > 0;
  return (
    <>
      <SearchField label={t('assetsHoldingsAddSearchPlaceholder')} value={keyword} onChange={onSearch} />
      {status !== 'idle' && !isFound && (
        <LoadState
          of={{ status: status === 'success' ? 'ready' : status === 'error' ? 'failed' : 'loading', retry }}
          waiting={t('assetsHoldingsAddSearching')}
          empty={t('assetsHoldingsAddNoResult')}
          isLine
        />
      )}
      {results.map((security) => (
        <ListRow
          key={security.code}
          title={security.name}
          description={security.code}
          value={security.securityType}
          onClick={() => onPick(security)}
        />
      ))}
    </>
  );
}

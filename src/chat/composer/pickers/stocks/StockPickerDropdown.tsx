import { useTranslation } from 'react-i18next';
import { highlightSkills } from '~/chat/tags/highlightSkills';
import { SecurityTypeBadge } from '~/chat/tags/SecurityTypeBadge';
import type { SelectedSecurity } from '~/chat/engine/store/A2AState';
import type { SecuritySearchHit } from '~/market/data/api/securitySearch';
import { useSecuritySearch } from '~/market/data/api/useSecuritySearch';
import { ListRow } from '~/ui/controls/ListRow';
import { ComposerSuggestionPopover, type SuggestionFrameProps } from '../popover/ComposerSuggestionPopover';
import { PickerHeader } from '../popover/PickerHeader';
import { PickerState } from '../popover/PickerState';
import '../popover/pickers.css';

interface StockPickerDropdownProps extends SuggestionFrameProps {
  searchKeyword?: string;
  setSearchKeyword?: (keyword: string) => void;
  /** Also for a security that is selected already. */
  onSelectStock: (security: SecuritySearchHit) => void;
  selectedSecurities?: readonly SelectedSecurity[];
}

/** The securities that "#" offers. */
export function StockPickerDropdown({
  visible = false,
  onClose,
  inline = false,
  anchorRef,
  searchKeyword = '',
  setSearchKeyword,
  onSelectStock,
  selectedSecurities = [],
}: StockPickerDropdownProps) {
  const { t } = useTranslation();
  const { status, results, retry } = useSecuritySearch({
    isShown: visible,
    keyword: searchKeyword,
    inline,
    suggests: true,
  });
  const query = searchKeyword.trim();
  return (
    <ComposerSuggestionPopover
      title={t('stockPickerTitle')}
      visible={visible}
      onClose={onClose}
      inline={inline}
      anchorRef={anchorRef}
    >
      <div className="composer-expert-selector">
        <PickerHeader
          title={t('stockPickerTitle')}
          searchLabel={t('stockPickerSearchPlaceholder')}
          keyword={searchKeyword}
          setKeyword={setSearchKeyword}
          onClose={onClose}
          searchTestId="stock-dropdown-search"
        />
        <div className="composer-expert-cards">
          {results.map((security) => {
            const { code, name, securityType, securityCategory } = security;
            const isSelected = selectedSecurities.some((selected) => selected.code === code);
            return (
              <ListRow
                key={code}
                className="composer-expert-card composer-stock-card"
                isSelected={isSelected}
                data-stock-code={code}
                data-testid="stock-dropdown-item"
                picture={
                  <SecurityTypeBadge
                    className="orvex-composer-stock-type"
                    label={securityType || '--'}
                    category={securityCategory}
                  />
                }
                title={
                  <>
                    <span className="orvex-composer-stock-code" title={code}>
                      {highlightSkills(code, query)}
                    </span>
                    <span className="orvex-composer-stock-name" title={name}>
                      {highlightSkills(name, query)}
                    </span>
                  </>
                }
                onClick={() => onSelectStock(security)}
              />
            );
          })}
          <PickerState
            loading={status === 'loading'}
            error={status === 'error'}
            onRetry={retry}
            waiting={t('stockPickerSearching')}
            failed={`${t('stockPickerError')} · ${t('composer.tapToRetry')}`}
            empty={results.length === 0 && t('stockPickerEmpty')}
          />
        </div>
      </div>
    </ComposerSuggestionPopover>
  );
}

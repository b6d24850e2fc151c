import { translate } from '~/i18n/translate';
import { ComposerSuggestionPopover, type SuggestionFrameProps } from '../popover/ComposerSuggestionPopover';
import type { ProjectScope } from '../ProjectScope';
import type { ExpertEntry } from './defaultAssistant';
import { ExpertSelector } from './ExpertSelector';
import { useExpertList } from './useExpertList';

interface ExpertDropdownProps extends SuggestionFrameProps {
  searchKeyword?: string;
  setSearchKeyword?: (keyword: string) => void;
  activeSubAgent?: string | null;
  disabled?: boolean;
  onSelectExpert: (expert: ExpertEntry) => void;
  /** Its members stand in for the service's experts. */
  projectScope?: ProjectScope | null;
}

/** The experts that "@" offers. */
export function ExpertDropdown({
  visible = false,
  onClose,
  inline,
  anchorRef,
  searchKeyword,
  setSearchKeyword,
  activeSubAgent,
  disabled = false,
  onSelectExpert,
  projectScope,
}: ExpertDropdownProps) {
  const own = useExpertList({ isShown: visible && !projectScope });
  const source = projectScope ?? own;
  return (
    <ComposerSuggestionPopover
      title={translate('composer.experts')}
      visible={visible}
      onClose={onClose}
      inline={inline}
      anchorRef={anchorRef}
    >
      <ExpertSelector
        experts={source.experts}
        includeOrvex={false}
        selectedExperts={projectScope?.selectedExperts}
        activeSubAgent={projectScope ? null : activeSubAgent}
        orvexActive={!activeSubAgent}
        loading={source.loading}
        error={source.error}
        disabled={disabled || projectScope?.ready === false}
        searchKeyword={searchKeyword}
        setSearchKeyword={setSearchKeyword}
        onClose={onClose}
        onRetry={source.onRetry}
        onSelectExpert={onSelectExpert}
      />
    </ComposerSuggestionPopover>
  );
}

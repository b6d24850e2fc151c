import { useTranslation } from 'react-i18next';
import { ChoiceCard } from '../popover/ChoiceCard';
import { PickerHeader } from '../popover/PickerHeader';
import { type PickerLoad, PickerState } from '../popover/PickerState';
import { defaultAssistant, type ExpertEntry, expertLabel, isDefaultAssistant } from './defaultAssistant';
import { ExpertPicture } from './ExpertPicture';
import { findExperts } from './findExperts';

interface ExpertSelectorProps extends PickerLoad {
  experts?: readonly ExpertEntry[];
  activeSubAgent?: string | null;
  /** The conversation talks to the default assistant. */
  orvexActive?: boolean;
  searchKeyword?: string;
  setSearchKeyword?: (keyword: string) => void;
  onClose?: () => void;
  onSelectExpert: (expert: ExpertEntry) => void;
  disabled?: boolean;
  /** Offer the default assistant, too. */
  includeOrvex?: boolean;
  selectedExperts?: readonly ExpertEntry[];
}

const SEARCHED = ['name', 'alias', 'canonicalName', 'description'] as const;

/** Experts as cards, to search and to choose from. */
export function ExpertSelector({
  experts = [],
  activeSubAgent,
  orvexActive = false,
  searchKeyword = '',
  setSearchKeyword,
  onClose,
  onSelectExpert,
  disabled = false,
  includeOrvex = true,
  selectedExperts = [],
  ...load
}: ExpertSelectorProps) {
  const { t } = useTranslation();
  const own = includeOrvex ? [defaultAssistant(t('composer.defaultAssistant'))] : [];
  const others = experts.filter((expert) => !isDefaultAssistant(expert));
  const entries = findExperts([...own, ...others], searchKeyword, SEARCHED);
  const isSelected = ({ isOrvexDefault, canonicalName }: ExpertEntry) =>
    isOrvexDefault
      ? orvexActive
      : !!canonicalName &&
        (canonicalName === activeSubAgent ||
          selectedExperts.some((selected) => selected.canonicalName === canonicalName));
  return (
    <div className="composer-expert-selector">
      <PickerHeader
        title={t('composer.experts')}
        searchLabel={t('composer.searchExperts')}
        keyword={searchKeyword}
        setKeyword={setSearchKeyword}
        onClose={onClose}
        searchTestId="expert-dropdown-search"
      />
      <div className="composer-expert-cards">
        {entries.map((expert) => (
          <ChoiceCard
            key={expert.canonicalName || expert.agentId || expert.id}
            icon={<ExpertPicture expert={expert} />}
            title={expertLabel(expert)}
            description={expert.description}
            isSelected={isSelected(expert)}
            disabled={disabled}
            data-testid="expert-dropdown-item"
            data-expert-name={expert.canonicalName}
            onClick={() => onSelectExpert(expert)}
          />
        ))}
        <PickerState
          {...load}
          waiting={t('composer.loadingExperts')}
          failed={t('composer.expertsFailed')}
          empty={entries.length === 0 && t('composer.noExperts')}
        />
      </div>
    </div>
  );
}

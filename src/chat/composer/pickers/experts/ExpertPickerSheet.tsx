import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { highlightSkills } from '~/chat/tags/highlightSkills';
import { StatusPanel } from '~/ui/StatusPanel';
import { ChoiceCard } from '../popover/ChoiceCard';
import { OverlaySearch, OverlaySheet } from '../popover/OverlaySheet';
import { PickerState } from '../popover/PickerState';
import { type ExpertEntry, expertLabel } from './defaultAssistant';
import { ExpertPicture } from './ExpertPicture';
import { findExperts } from './findExperts';
import { useExpertList } from './useExpertList';

interface ExpertSheetProps {
  visible: boolean;
  activeSubAgent: string | null;
  onClose: () => void;
  onSelectExpert: (expert: ExpertEntry) => void;
}

const SEARCHED = ['name', 'alias', 'identity', 'description', 'capability', 'canonicalName'] as const;

function ExpertRows({
  activeSubAgent,
  onSelectExpert,
  experts = [],
  ...load
}: Omit<ExpertSheetProps, 'visible' | 'onClose'> & ReturnType<typeof useExpertList>) {
  const { t } = useTranslation();
  const [keyword, setKeyword] = useState('');
  const query = keyword.trim();
  const found = findExperts(experts, query, SEARCHED);
  const emptyText = query ? 'FinancialExpertModeEmptySearch' : 'FinancialExpertModeEmpty';
  return (
    <>
      <OverlaySearch
        kind="expert"
        label={t('FinancialExpertModeSearchPlaceholder')}
        keyword={keyword}
        setKeyword={setKeyword}
      />
      <div className="overlay-sheet-list">
        {found.map((expert) => {
          const name = expert.canonicalName || expert.name;
          const isSelected = !!name && name === activeSubAgent;
          return (
            <ChoiceCard
              key={name}
              className={`expert-overlay-item${isSelected ? ' expert-overlay-item-active' : ''}`}
              icon={<ExpertPicture expert={expert} />}
              title={highlightSkills(expertLabel(expert), query)}
              description={highlightSkills(expert.description, query)}
              isSelected={isSelected}
              data-testid="expert-dropdown-item"
              data-expert-name={name}
              onClick={() => onSelectExpert(expert)}
            />
          );
        })}
        <PickerState
          {...load}
          isPanel
          waiting={t('FinancialExpertModeLoading')}
          failed={t('FinancialExpertModeLoadFailed')}
          empty={
            found.length === 0 && <StatusPanel title={t(`${emptyText}Title`)} text={t(`${emptyText}Desc`)} />
          }
        />
      </div>
    </>
  );
}

/** The experts as a sheet of its own, without the default assistant. */
export function ExpertPickerSheet({ visible, onClose, ...rows }: ExpertSheetProps) {
  const { t } = useTranslation();
  const list = useExpertList({ isShown: visible, isKept: true });
  return (
    <OverlaySheet
      kind="expert"
      visible={visible}
      title={t('FinancialExpertModeSelectTitle')}
      onClose={onClose}
    >
      <ExpertRows {...rows} {...list} />
    </OverlaySheet>
  );
}

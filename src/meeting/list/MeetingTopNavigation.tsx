import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { Tabs } from '~/ui/controls/Tabs';
import type { MeetingProperty } from '../records/normalizeMeetingCatalog';
import type { AuxiliaryScope, MainScope } from './meetingPageMemory';
import { MeetingSearchForm } from './MeetingSearchForm';
import './MeetingTopNavigation.css';

const MAIN_SCOPES: readonly MainScope[] = ['mine', 'all', 'uploads'];

interface MeetingTopNavigationProps {
  activeTab: MainScope;
  /** A list behind the main one stands open. */
  auxiliary?: AuxiliaryScope;
  types: readonly MeetingProperty[];
  activeType: string;
  onTabChange: (scope: MainScope) => void;
  onTypeChange: (key: string) => void;
  /** By which the list is narrowed down. */
  keyword?: string;
  onSearch?: (keyword: string) => void;
  /** Leads to a search page; without it one searches here. */
  onOpenSearch?: () => void;
  /** Out of the page, where it was opened from a menu of the phone. */
  shortcutBack?: () => void;
  /** To an online meeting that the assistant is to join. */
  onNewAi: () => void;
  onUpload: () => void;
}

/** The head of the page: its lists, and the types of public meetings. */
export function MeetingTopNavigation({
  activeTab,
  auxiliary,
  types,
  activeType,
  onTabChange,
  onTypeChange,
  keyword = '',
  onSearch,
  onOpenSearch,
  shortcutBack,
  onNewAi,
  onUpload,
}: MeetingTopNavigationProps) {
  const { t } = useTranslation();
  const list = `${activeTab} ${auxiliary}`;
  const [search, setSearch] = useState({ list, keyword, isOpen: !!keyword });
  if (search.list !== list || search.keyword !== keyword) {
    // An open form stays with its list.
    const isOpen = !!keyword || (search.list === list && search.isOpen);
    setSearch({ list, keyword, isOpen });
  }
  const closeSearch = () => {
    setSearch({ ...search, isOpen: false });
    onSearch?.('');
  };
  const toggleSearch = () => (search.isOpen ? closeSearch() : setSearch({ ...search, isOpen: true }));
  return (
    <header className="meeting-navigation">
      <h1 className="orvex-unseen">{t('meeting.title')}</h1>
      <div className="meeting-navigation__row">
        {shortcutBack && (
          <IconButton icon="back" label={t('meeting.detail.backToList')} onClick={shortcutBack} />
        )}
        <Tabs
          label={t('meeting.navigation.main')}
          tabs={MAIN_SCOPES.map((id) => ({ id, label: t(`meeting.scope.${id}`) }))}
          chosen={activeTab}
          onChoose={onTabChange}
          className="meeting-navigation__tabs"
        />
        <IconButton
          icon="search"
          label={t('meeting.navigation.search')}
          onClick={onOpenSearch ?? toggleSearch}
        />
        {activeTab !== 'all' && (
          <IconButton
            icon="add"
            label={t('meeting.navigation.add')}
            title={t(activeTab === 'mine' ? 'meeting.navigation.newAi' : 'meeting.navigation.upload')}
            aria-haspopup="dialog"
            onClick={activeTab === 'mine' ? onNewAi : onUpload}
          />
        )}
      </div>
      {search.isOpen && onSearch && (
        <MeetingSearchForm keyword={keyword} onSearch={onSearch} onClose={closeSearch} />
      )}
      {activeTab === 'all' && !auxiliary && (
        <Tabs
          label={t('meeting.navigation.types')}
          tabs={[
            { id: '', label: t('meeting.time.all') },
            ...types.map(({ key, label }) => ({ id: key, label })),
          ]}
          chosen={activeType}
          onChoose={onTypeChange}
          className="meeting-navigation__types"
        />
      )}
      {auxiliary && (
        <div className="meeting-navigation__row">
          <IconButton
            icon="back"
            label={t('meeting.navigation.back')}
            onClick={() => onTabChange(activeTab)}
          />
          <h2 className="meeting-navigation__title">
            {t(auxiliary === 'ai' ? 'meeting.navigation.aiRecords' : 'meeting.navigation.linkRecords')}
          </h2>
          {auxiliary === 'ai' && (
            <Button isSmall className="meeting-navigation__new" aria-haspopup="dialog" onClick={onNewAi}>
              {t('meeting.navigation.newAi')}
            </Button>
          )}
        </div>
      )}
    </header>
  );
}

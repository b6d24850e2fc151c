import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { Tabs } from '~/ui/controls/Tabs';
import type { MeetingProperty } from '../records/normalizeMeetingCatalog';
import type { AuxiliaryScope, MainScope } from './meetingPageMemory';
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
  onOpenSearch: () => void;
  /** Out of the page, where it was opened from a menu of the phone. */
  shortcutBack?: () => void;
  /** To something new, where there is such a thing. */
  onAdd?: () => void;
}

/** The head of the page: its lists, and the types of public meetings. */
export function MeetingTopNavigation({
  activeTab,
  auxiliary,
  types,
  activeType,
  onTabChange,
  onTypeChange,
  onOpenSearch,
  shortcutBack,
  onAdd,
}: MeetingTopNavigationProps) {
  const { t } = useTranslation();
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
        <IconButton icon="search" label={t('meeting.navigation.search')} onClick={onOpenSearch} />
        {onAdd && (
          <IconButton
            icon="add"
            label={t('meeting.navigation.add')}
            title={t('meeting.navigation.upload')}
            aria-haspopup="dialog"
            onClick={onAdd}
          />
        )}
      </div>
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
        </div>
      )}
    </header>
  );
}

import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { SearchField } from '~/ui/controls/SearchField';
import logo from '~/ui/pictures/assistantAvatar.svg';
import './DrawerHeader.css';
import type { DrawerSearch } from './useDrawerSearch';

/** Whose drawer it is, or the field to search it. */
export function DrawerHeader({ search }: { search: DrawerSearch }) {
  const { t } = useTranslation();
  if (!search.isOn) {
    return (
      <header className="session-drawer__header">
        <img className="session-drawer__logo" src={logo} alt="ZoltOrvex" />
        <span className="session-drawer__brand" aria-hidden="true">
          Orvex
        </span>
        <IconButton icon="search" label={t('searchChatHistory')} onClick={search.begin} />
      </header>
    );
  }
  return (
    <header className="session-drawer__header">
      <IconButton icon="back" label={t('Back')} onClick={search.end} />
      <SearchField
        ref={search.fieldRef}
        label={t('searchChatHistory')}
        value={search.text}
        onChange={search.setText}
        onSearch={search.setKeyword}
        onKeyDown={(event) => {
          if (event.key !== 'Escape') return;
          // The drawer itself stays open.
          event.preventDefault();
          search.end();
        }}
      />
    </header>
  );
}

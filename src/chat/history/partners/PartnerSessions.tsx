import { useTranslation } from 'react-i18next';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { SessionItemRow } from '../rows/SessionItemRow';
import type { SessionListItem } from '../rows/SessionListItem';
import '../list/SessionSections.css';

interface PartnerSessionsProps {
  partner: PersonalAssistant;
  keyword: string;
  contextId: string;
  isSearching: boolean;
  onSelect: (item: SessionListItem) => void;
}

/** The conversations with one advisor's digital human, which come with the partner. */
export function PartnerSessions({
  partner,
  keyword,
  contextId,
  isSearching,
  onSelect,
}: PartnerSessionsProps) {
  const { t } = useTranslation();
  const words = keyword.toLowerCase();
  const items = (partner.conversations ?? [])
    .map((one): SessionListItem => ({ ...one, title: String(one.title ?? ''), personalAssistant: partner }))
    .filter(({ title = '' }) => title.toLowerCase().includes(words));
  return (
    <>
      {!isSearching && <h2 className="session-drawer__heading">{t('SessionRecent')}</h2>}
      {items.map((item) => (
        <SessionItemRow
          key={item.contextId}
          item={item}
          active={item.contextId === contextId}
          disableActions
          onSelect={onSelect}
        />
      ))}
      {items.length === 0 && (
        <p className="session-drawer__empty">{t(words ? 'chatPersonEmpty' : 'RecentEmpty')}</p>
      )}
    </>
  );
}

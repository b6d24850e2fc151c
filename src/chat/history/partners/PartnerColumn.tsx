import { useTranslation } from 'react-i18next';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { BrandLoading } from '~/ui/BrandLoading';
import { ListRow } from '~/ui/controls/ListRow';
import assistantAvatar from '~/ui/pictures/assistantAvatar.svg';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import type { ActionRow } from '../rows/carryOutRowAction';
import './PartnerColumn.css';
import { SessionItemRow } from '../rows/SessionItemRow';
import type { SessionListItem } from '../rows/SessionListItem';

const picture = (src: string | undefined, name?: string) => (
  <AvatarImage className="session-drawer__avatar" src={src} name={name} isOutside />
);

/** How the menu of a row knows a person. */
const rowOf = (person: PersonalAssistant): SessionListItem => ({
  title: person.displayName,
  avatarUrl: person.avatarUrl,
  relationshipId: person.relationshipId,
  digitalHumanId: person.digitalHumanId,
  originalName: person.originalName,
});

interface PartnerColumnProps {
  partners: readonly PersonalAssistant[];
  isLoading: boolean;
  /** Null for the assistant itself. */
  selected: PersonalAssistant | null;
  onSelect: (partner: PersonalAssistant | null) => void;
  onChange: (after: SessionListItem | null, before: SessionListItem) => void;
  dialogs: Pick<ActionRow, 'nativePersonDialog' | 'onPersonDialogChange'>;
}

/** Whom the user talks to: the assistant first, then the advisors' digital humans. */
export function PartnerColumn({
  partners,
  isLoading,
  selected,
  onSelect,
  onChange,
  dialogs,
}: PartnerColumnProps) {
  const { t } = useTranslation();
  return (
    <div
      className="session-drawer__people"
      role="tablist"
      aria-label={t('chatPeople')}
      aria-orientation="vertical"
    >
      <ListRow
        role="tab"
        aria-selected={!selected}
        className="session-drawer__row is-person"
        picture={picture(assistantAvatar)}
        title="Orvex"
        value={null}
        isSelected={!selected}
        onClick={() => onSelect(null)}
      />
      {isLoading && <BrandLoading compact />}
      {partners.map((person) => (
        <SessionItemRow
          {...dialogs}
          key={person.relationshipId}
          personMode
          item={rowOf(person)}
          picture={picture(person.avatarUrl, person.displayName)}
          active={selected?.relationshipId === person.relationshipId}
          onSelect={() => onSelect(person)}
          onChange={onChange}
        />
      ))}
    </div>
  );
}

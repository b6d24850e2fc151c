/*
 * Draws a titled row of chips and passes the id of a tapped one to the caller, with a clear action
 * in the header only when a handler for it is given.
 */
import { useTranslation } from 'react-i18next';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import './SearchChips.css';

interface SearchChipsProps {
  title: string;
  chips: readonly { id: string; text: string }[];
  onChoose: (id: string) => void;
  onClear?: () => void;
}

/** What the reader has searched for or looked at before; nothing when there is none. */
export function SearchChips({ title, chips, onChoose, onClear }: SearchChipsProps) {
  const { t } = useTranslation();
  // Returning here takes away the heading and the clear action too, so callers need no check of
  // their own.
  if (!chips.length) return null;
  return (
    <section className="meeting-search__section">
      <SectionHeader
        title={title}
        action={onClear && { label: t('meeting.search.clearHistory'), onClick: onClear }}
      />
      <div className="meeting-search__chips">
        {chips.map(({ id, text }) => (
          <button key={id} type="button" onClick={() => onChoose(id)}>
            {text}
          </button>
        ))}
      </div>
    </section>
  );
}

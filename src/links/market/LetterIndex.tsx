import { useTranslation } from 'react-i18next';
import { CONTACT_INDEX_LETTERS } from '../clients/groupContactsByLetter';
import './LetterIndex.css';

interface LetterIndexProps {
  /** Under which there is somebody. */
  letters: readonly string[];
  onChoose: (letter: string) => void;
}

/** Leads to a letter of the address book beside it. */
export function LetterIndex({ letters, onChoose }: LetterIndexProps) {
  const { t } = useTranslation();
  return (
    <nav className="letter-index" aria-label={t('linkClientsAlphabet')}>
      {CONTACT_INDEX_LETTERS.map((letter) => (
        <button
          key={letter}
          type="button"
          disabled={!letters.includes(letter)}
          onClick={() => onChoose(letter)}
        >
          {letter}
        </button>
      ))}
    </nav>
  );
}

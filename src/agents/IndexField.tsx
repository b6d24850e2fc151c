/*
 * Puts a search field above a list of matching indices. The visible text belongs to the parent,
 * through value and onChange, while the words to look up are kept here and set by the field's
 * onSearch. New words change the key of the load and with it the suggestions. A pick clears the
 * words, which closes the list, and leaves it to the parent what the field reads next.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { highlightSkills } from '~/chat/tags/highlightSkills';
import { SearchField } from '~/ui/controls/SearchField';
import { useLoad } from '~/ui/load/useLoad';
import './IndexField.css';
import { type IndexSuggestion, suggestIndexCodes } from './virtualAgentApi';

interface IndexFieldProps {
  label: string;
  value: string;
  /** How a suggestion reads. */
  textOf: (suggestion: IndexSuggestion) => string;
  onChange: (text: string) => void;
  onPick: (suggestion: IndexSuggestion) => void;
}

/** A field that suggests indices while one types. */
export function IndexField({ label, value, textOf, onChange, onPick }: IndexFieldProps) {
  const { t } = useTranslation();
  /** What suggestions are wanted for; "" once one was picked. */
  const [words, setWords] = useState('');
  const [isFocused, setIsFocused] = useState(false);
  // The words are part of the key, so each search text is a load of its own: "300" is read under
  // "indices 300".
  const found = useLoad(words && `indices ${words}`, (signal) => suggestIndexCodes(words, signal), {
    isOnce: true,
  });
  // Needs focus, words and something to show: either a load under way or at least one hit. A
  // search that found nothing closes the list instead of leaving an empty box.
  const isOpen = isFocused && !!words && (found.status === 'loading' || !!found.data?.length);

  // Focus and blur events bubble in React, so the wrapper hears them from the input inside it.
  return (
    <div className="orvex-index-field" onFocus={() => setIsFocused(true)} onBlur={() => setIsFocused(false)}>
      <SearchField label={label} value={value} onChange={onChange} onSearch={setWords} />
      {isOpen && (
        // A tap on it leaves the focus, and with it the keyboard, where it is.
        <ul className="orvex-suggestions" onMouseDown={(event) => event.preventDefault()}>
          {found.data ? (
            found.data.map((suggestion) => (
              <li key={suggestion.zoltCode}>
                <button
                  type="button"
                  className="orvex-suggestion-item"
                  onClick={() => {
                    // The field keeps its focus during the tap, so it is the emptied words that
                    // close the list.
                    setWords('');
                    onPick(suggestion);
                  }}
                >
                  {highlightSkills(textOf(suggestion), value.trim())}
                </button>
              </li>
            ))
          ) : (
            <li className="orvex-suggestion-item">{t('loading')}</li>
          )}
        </ul>
      )}
    </div>
  );
}

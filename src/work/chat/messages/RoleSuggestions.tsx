import { useTranslation } from 'react-i18next';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { rolePrompts } from '../../data/records/rolePrompts';
import './RoleSuggestions.css';
import './cards.css';

interface RoleSuggestionsProps {
  role: string;
  disabled: boolean;
  onChoose: (prompt: string) => void;
}

/** Pieces of work to begin with, for the user's kind of work. */
export function RoleSuggestions({ role, disabled, onChoose }: RoleSuggestionsProps) {
  const { t } = useTranslation();
  const [, prompts] = Object.entries(rolePrompts).find(([one]) => one === role) ?? ['', rolePrompts.other];
  return (
    <section
      className="orvex-work-chat-suggestions"
      aria-label={t('work.recommended')}
      // Without the focus the message box below gets lower, and they would move away from under the finger.
      onMouseDown={(event) => event.preventDefault()}
    >
      <small>{t('work.recommended')}</small>
      {prompts.map((prompt) => (
        <button
          type="button"
          key={prompt}
          className="orvex-work-suggestion"
          {...pressableWhen(!disabled, () => onChoose(prompt))}
        >
          {prompt}
        </button>
      ))}
    </section>
  );
}

/*
 * Shows the caller's text with a button to try again; its status role lets screen readers announce
 * it without moving the focus.
 */
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import './PartialNote.css';

/** Above data of which a part didn't come. */
export function PartialNote({ text, onRetry }: { text: string; onRetry: () => void }) {
  const { t } = useTranslation();
  return (
    <div className="partial-note" role="status">
      {text}
      <Button isSmall onClick={onRetry}>
        {t('assetsRetry')}
      </Button>
    </div>
  );
}

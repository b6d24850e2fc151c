import { useTranslation } from 'react-i18next';
import { startNewSession } from '~/chat/session/startNewSession';
import { Button } from '~/ui/controls/Button';
import './start.css';

/** In place of the input bar below a finished research report. */
export function NewChatPlaceholder() {
  const { t } = useTranslation();
  return (
    <div className="orvex-ph-container">
      <Button kind="filled" className="orvex-ph-btn" onClick={() => startNewSession()}>
        {t('openNewChat')}
      </Button>
    </div>
  );
}

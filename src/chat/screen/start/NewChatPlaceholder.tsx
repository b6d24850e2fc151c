import { useTranslation } from 'react-i18next';
import { startNewSession } from '~/chat/session/startNewSession';
import './start.css';

/** In place of the input bar below a finished research report. */
export function NewChatPlaceholder() {
  const { t } = useTranslation();
  return (
    <div className="orvex-ph-container">
      <button type="button" className="orvex-ph-btn" onClick={() => startNewSession()}>
        {t('openNewChat')}
      </button>
    </div>
  );
}

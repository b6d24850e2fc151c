import { useTranslation } from 'react-i18next';
import type { PersonalAssistant } from '~/chat/engine/AgentDescriptor';
import type { FillInput } from '../sending/SendQuestion';

interface HomeStartScreenProps {
  /** The advisor's digital human that greets the user. */
  assistant?: PersonalAssistant | null;
  showTopBanner?: boolean;
  onTopBannerClick?: () => void;
  onFillQuestion?: FillInput;
}

/** What the assistant's home shows before the first question. */
export function HomeStartScreen({ assistant, showTopBanner, onTopBannerClick }: HomeStartScreenProps) {
  const { t } = useTranslation();
  return (
    <div className={`new-home${assistant ? ' new-home--assistant' : ''}`}>
      {showTopBanner && (
        <button type="button" className="wins-banner-bottom-text" onClick={onTopBannerClick}>
          {t('orvex27')}
        </button>
      )}
      <h1>
        {assistant
          ? t('digitalHumanHomeGreeting', { name: assistant.displayName })
          : t('newHomeStartGreeting')}
      </h1>
      <p>{t(assistant ? 'digitalHumanHomePrompt' : 'newHomeStartPrompt')}</p>
    </div>
  );
}

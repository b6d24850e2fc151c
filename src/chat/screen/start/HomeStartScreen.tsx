import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { pickLocalized } from '~/app/base/text/pickLocalized';
import { useHasReader } from '~/app/net/useHasReader';
import { getDebugMode, setDebugMode } from '~/app/base/debugMode';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import assistantAvatar from '~/ui/pictures/assistantAvatar.svg';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { showToast } from '~/ui/showToast';
import type { FillInput } from '../sending/SendQuestion';
import { getBuildLabel } from '~/app/net/appVersion';
import digitalHuman from './digitalHuman.svg';
import { HotQuestions } from './HotQuestions';
import './start.css';
import { TopBanner, type TopBannerProps } from './TopBanner';

interface HomeStartScreenProps extends TopBannerProps {
  /** The advisor's digital human that greets the user. */
  assistant?: PersonalAssistant | null;
  onFillQuestion?: FillInput;
}

/** What the assistant's home shows before the first question. */
export function HomeStartScreen({ assistant, onFillQuestion, ...banner }: HomeStartScreenProps) {
  const { t } = useTranslation();
  const hasReader = useHasReader();
  const skill = useSelector(({ a2a }: ConversationState) => a2a.selectedSkills[0]);
  const prompt = assistant ? 'digitalHumanHomePrompt' : 'newHomeStartPrompt';
  return (
    <div className={`new-home${assistant ? ' new-home--assistant' : ''}`}>
      <TopBanner {...banner} />
      <div className="orvex-home-start">
        <div className="orvex-home-start-greeting">
          {assistant ? <AssistantAvatar assistant={assistant} /> : <ProductAvatar />}
          <h1>
            {assistant
              ? t('digitalHumanHomeGreeting', { name: assistant.displayName })
              : t('newHomeStartGreeting')}
          </h1>
          {/* Somebody has sent it: that is what this reader came for. */}
          {!hasReader && skill && (
            <p>
              <strong>{pickLocalized(skill.nameCn, skill.nameEn)}</strong>
              <br />
              {pickLocalized(skill.descriptionCn, skill.descriptionEn)}
            </p>
          )}
          <p>{t(hasReader ? prompt : 'openInOrvexApp')}</p>
        </div>
      </div>
      {hasReader && !assistant && (
        <HotQuestions onPick={(question) => onFillQuestion?.(question, { focus: false })} />
      )}
    </div>
  );
}

const AssistantAvatar = ({ assistant: { avatarUrl, displayName } }: { assistant: PersonalAssistant }) => (
  <div className="orvex-home-avatar-button">
    <AvatarImage
      className="orvex-home-start-avatar"
      src={avatarUrl}
      name={displayName}
      fallbackSrc={digitalHuman}
      isOutside
    />
  </div>
);

const SWITCH_TAPS = 20;
const LABEL_MS = 2000;

/** Tells the build to whoever taps often enough, and switches the debug mode. */
function ProductAvatar() {
  const taps = useRef(0);
  const count = async () => {
    taps.current += 1;
    if (taps.current < SWITCH_TAPS) return;
    taps.current = 0;
    void showToast(await getBuildLabel(), { duration: LABEL_MS });
    setTimeout(() => {
      setDebugMode(!getDebugMode().value);
      window.location.reload();
    }, LABEL_MS);
  };
  return (
    <button
      type="button"
      className="orvex-home-avatar-button"
      aria-label="Orvex"
      onClick={() => void count()}
      onContextMenu={(event) => event.preventDefault()}
    >
      <img
        className="orvex-home-start-avatar orvex-home-avatar-professional"
        src={assistantAvatar}
        alt="Orvex"
        draggable={false}
      />
    </button>
  );
}

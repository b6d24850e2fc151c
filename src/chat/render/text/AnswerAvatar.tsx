import { AvatarImage } from '~/ui/pictures/AvatarImage';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import assistantAvatar from '~/ui/pictures/assistantAvatar.svg';
import './AnswerAvatar.css';

/** Who answers: a digital twin with its own picture, else the assistant. */
export const AnswerAvatar = ({ personalAssistant }: { personalAssistant?: PersonalAssistant | null }) => (
  <div className="orvex-icon-box">
    <AvatarImage
      className="orvex-icon"
      src={personalAssistant?.avatarUrl}
      name={personalAssistant?.displayName}
      fallbackSrc={assistantAvatar}
      isOutside
    />
  </div>
);

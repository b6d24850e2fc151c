import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { AnswerAvatar } from '~/chat/render/text/AnswerAvatar';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import './start.css';
import '~/chat/render/text/ChatQARow.css';

/** The agent's introduction, as its first answer. */
export function WelcomeBanner() {
  const language = useAppLanguage() === 'zh-CN' ? 'zh' : 'en';
  const text = useSelector(
    ({ a2a }: ConversationState) => a2a.qaContextInfo.config?.introduction?.text?.[language],
  );
  return (
    <div className="welcome-banner">
      <div className="chat-list-item-answer">
        <AnswerAvatar />
        <div className="item-answer-info">{text}</div>
      </div>
    </div>
  );
}

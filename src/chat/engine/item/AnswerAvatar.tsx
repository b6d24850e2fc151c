import { useState } from 'react';
import type { PersonalAssistant } from '../AgentDescriptor';
import assistantAvatar from '../assistantAvatar.svg';

/** Who answers: a digital twin with its own picture, else the assistant. */
export function AnswerAvatar({ personalAssistant }: { personalAssistant?: PersonalAssistant | null }) {
  const { avatarUrl, displayName = '' } = personalAssistant ?? {};
  const [failedUrl, setFailedUrl] = useState('');
  const isOwn = !!avatarUrl && avatarUrl !== failedUrl;
  return (
    <div className="orvex-icon-box">
      <img
        className="orvex-icon"
        src={isOwn ? avatarUrl : assistantAvatar}
        alt={displayName}
        onError={() => setFailedUrl(avatarUrl ?? '')}
      />
    </div>
  );
}

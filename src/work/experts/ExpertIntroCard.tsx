import { useTranslation } from 'react-i18next';
import { ModeHintBubble } from '~/chat/composer/tags/mode/ModeHintBubble';
import { Icon } from '~/ui/icons/Icon';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import './ExpertIntroCard.css';
import type { Expert } from '~/chat/experts/expertRecords';

interface ExpertIntroCardProps {
  expert: Pick<
    Expert,
    'name' | 'alias' | 'canonicalName' | 'identity' | 'icon' | 'description' | 'capability'
  > & { sampleQuestions: string[] };
  onQuestionClick: (question: string) => void;
}

/** An expert introduces itself, with questions to begin with. */
export function ExpertIntroCard({ expert, onQuestionClick }: ExpertIntroCardProps) {
  const { t } = useTranslation();
  const { identity, icon, description, capability, sampleQuestions } = expert;
  const name = expert.name || expert.alias || expert.canonicalName;
  const text = description || capability;
  return (
    <section className="chat-expert-intro-card">
      <AvatarImage className="chat-expert-intro-card__avatar" src={icon} name={name} fallbackChar="A" />
      <p className="chat-expert-intro-card__status">
        <Icon name="check" size={16} />
        {t('ExpertModeActivated')}
      </p>
      <h1 className="chat-expert-intro-card__greeting">
        {t('ExpertModeGreeting')} {name}
      </h1>
      {identity && <p className="chat-expert-intro-card__identity">{identity}</p>}
      {text && <p className="chat-expert-intro-card__text">{text}</p>}
      <ModeHintBubble examplesOverride={sampleQuestions.slice(0, 3)} onExampleClick={onQuestionClick} />
    </section>
  );
}

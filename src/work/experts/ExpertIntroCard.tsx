import { AvatarImage } from '~/ui/pictures/AvatarImage';
import './ExpertIntroCard.css';
import type { Expert } from './expertRecords';

interface ExpertIntroCardProps {
  expert: Pick<Expert, 'name' | 'alias' | 'identity' | 'icon' | 'description' | 'capability'> & {
    sampleQuestions: string[];
  };
  onQuestionClick: (question: string) => void;
}

/** An expert introduces itself, with questions to begin with. */
export function ExpertIntroCard({ expert, onQuestionClick }: ExpertIntroCardProps) {
  const { name, alias, identity, icon, description, capability, sampleQuestions } = expert;
  return (
    <section className="expert-intro-card">
      <AvatarImage className="expert-intro-card__avatar" src={icon} name={name || alias} />
      <h1 className="expert-intro-card__name">{name || alias}</h1>
      {identity && <p className="expert-intro-card__identity">{identity}</p>}
      <p className="expert-intro-card__text">{description || capability}</p>
      {sampleQuestions.map((question) => (
        <button
          key={question}
          type="button"
          className="expert-intro-card__question"
          onClick={() => onQuestionClick(question)}
        >
          {question}
        </button>
      ))}
    </section>
  );
}

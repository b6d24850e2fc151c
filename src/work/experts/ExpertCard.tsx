import { useTranslation } from 'react-i18next';
import { Link } from 'react-router';
import { Button } from '~/ui/controls/Button';
import { Icon } from '~/ui/icons/Icon';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import './ExpertCard.css';
import type { Expert } from '~/chat/experts/expertRecords';
import { ExpertTags } from './ExpertTags';
import { SampleQuestions } from './SampleQuestions';

interface ExpertCardProps {
  expert: Expert;
  /** With another one the questions begin anew. */
  resetKey: string;
  isBusy: boolean;
  onSummon: (expert: Expert) => void;
  onSampleQuestionClick: (question: string, expert: Expert) => void;
}

/** One of the experts who can be summoned now. Its head leads to everything about him. */
export function ExpertCard({ expert, resetKey, isBusy, onSummon, onSampleQuestionClick }: ExpertCardProps) {
  const { t } = useTranslation();
  const { agentId, icon, name, alias, identity, domains, description } = expert;
  return (
    <article className="orvex-expert-card" data-agent-id={agentId}>
      <Link className="orvex-expert-card__head" to={`/experts/${encodeURIComponent(agentId)}`}>
        <AvatarImage className="orvex-expert-card__avatar" src={icon} name={name} />
        <span className="orvex-expert-card__who">
          <span className="orvex-expert-card__title">
            <span className="orvex-expert-card__name">{name}</span>
            <span className="orvex-expert-card__badge">{t('ExpertFeaturedLiveBadge')}</span>
          </span>
          <span className="orvex-expert-card__identity">{[alias, identity].filter(Boolean).join(' · ')}</span>
        </span>
        <Icon name="next" size={18} className="orvex-expert-card__more" />
      </Link>
      <ExpertTags tags={domains} />
      {description && <p className="orvex-expert-card__text">{description}</p>}
      <SampleQuestions
        questions={expert.sampleQuestions}
        scope={resetKey}
        isBusy={isBusy}
        onChoose={(question) => onSampleQuestionClick(question, expert)}
      />
      <footer className="orvex-expert-card__foot">
        <span>{expert.usageCountText}</span>
        <Button isSmall kind="filled" disabled={isBusy} onClick={() => onSummon(expert)}>
          {t('ExpertAgentSummon', { name: alias || name })}
        </Button>
      </footer>
    </article>
  );
}

import { useTranslation } from 'react-i18next';
import { isRecord, listOf, recordOf } from '~/app/base/records/read';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Button } from '~/ui/controls/Button';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { firstFilledText } from '../../data/records/memberRecords';
import { messageContent } from '../../data/records/messageRecords';
import type { GroupChatMessage } from '../../data/records/WorkRecords';
import './cards.css';

interface ProjectCardMessageProps {
  message: GroupChatMessage;
  isBusy: boolean;
  onEnter: () => void;
  onNextStep: (prompt: string) => void;
}

/** A project has come out of the conversation: the way into it, and what could be done next. */
export function ProjectCardMessage({ message, isBusy, onEnter, onNextStep }: ProjectCardMessageProps) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const content = messageContent(message);
  const card = [message.contentJson?.card, content.contentJson?.card, content.card].find(isRecord);
  const members = listOf(card?.agents)
    .map(recordOf)
    .map(({ name, display_name, code }) => firstFilledText(display_name, name, code))
    .filter(Boolean);
  const usual = [0, 1, 2].map((index) => t(`work.recommendation.${index}`));
  const named = card ? listOf(card.recommendTasks ?? usual) : [];
  const steps = named.filter((step): step is string => typeof step === 'string' && step.trim() !== '');
  return (
    <section className="orvex-work-project-card">
      {card && <strong>{firstFilledText(card.name) || t('work.newProjectCard')}</strong>}
      {members.length > 0 && (
        <p>
          {t('work.projectMember')}
          {isEnglish ? ': ' : '：'}
          {members.join(isEnglish ? ', ' : '、')}
        </p>
      )}
      <Button kind="filled" disabled={isBusy} onClick={onEnter}>
        {t('work.enterProject')}
      </Button>
      {steps.length > 0 && <small>{t('work.continueNext')}</small>}
      {steps.map((step) => (
        <button
          type="button"
          key={step}
          className="orvex-work-suggestion"
          {...pressableWhen(!isBusy, () => onNextStep(step))}
        >
          {step}
        </button>
      ))}
    </section>
  );
}

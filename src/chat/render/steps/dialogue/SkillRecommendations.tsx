/*
 * Lists the skills in a tool's result as cards, each with a task, a name and a description that
 * can be unfolded. The button of a card hands the skill and its task to onSkillTask, and is drawn
 * only where that handler is given. It's disabled while the chat is busy, which the caller may
 * say; otherwise the store decides.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { pickLocalized } from '~/app/base/text/pickLocalized';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Icon } from '~/ui/icons/Icon';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import type { ToolCallProps } from '../toolCall/ToolCallProps';
import './SkillRecommendations.css';

/** A skill that would suit the question. */
interface SkillRecommendation {
  skillId: string;
  /**
   * Comes before skillId as the key of the card in the list.
   */
  listingId?: string;
  nameCn?: string;
  nameEn?: string;
  descriptionCn?: string;
  descriptionEn?: string;
  /** What the skill would do, worded as a question. */
  task?: string;
}

/**
 * An item in qaList without `init` makes the chat busy even when both loading members are off. The
 * result is a flag and not a new object, so that useSelector draws a card again only when it
 * flips.
 */
const selectIsBusy = ({ a2a }: ConversationState) =>
  a2a.chatLoading || Boolean(a2a.loading) || a2a.qaList.some((item) => !item.init);

interface SkillCardProps extends Pick<ToolCallProps, 'isChatBusy' | 'onSkillTask'> {
  skill: SkillRecommendation;
}

/**
 * Each card holds its own `isExplained`, so unfolding one description leaves the others as they
 * are.
 */
function SkillCard({ skill, isChatBusy, onSkillTask }: SkillCardProps) {
  const { t } = useTranslation();
  // Any language other than 'en-US' counts as not English when the name and the description are
  // picked.
  const isEnglish = useAppLanguage() === 'en-US';
  // Read even if the caller passes isChatBusy, since a hook can't be called conditionally. The
  // `??` at the button lets an explicit false from the caller win over a busy store.
  const isStoreBusy = useSelector(selectIsBusy);
  const [isExplained, setIsExplained] = useState(false);
  const name = pickLocalized(skill.nameCn, skill.nameEn, isEnglish);
  // Without a description there is no help button, and so no way to unfold an empty paragraph.
  const description = pickLocalized(skill.descriptionCn, skill.descriptionEn, isEnglish);
  return (
    <div className="DetectSkill-card">
      <div className="DetectSkill-card-content">
        <div className="DetectSkill-card-task">{skill.task}</div>
        <div className="DetectSkill-card-meta">
          <Icon name="skill" className="DetectSkill-card-icon" />
          <span className="DetectSkill-card-name">{name}</span>
          {description && (
            <IconButton
              icon="help"
              className="DetectSkill-card-help"
              aria-expanded={isExplained}
              label={t('SkillDescription')}
              onClick={() => setIsExplained(!isExplained)}
            />
          )}
        </div>
        {isExplained && <p className="DetectSkill-card-description">{description}</p>}
      </div>
      {onSkillTask && (
        <Button
          kind="filled"
          isSmall
          className="DetectSkill-card-btn"
          disabled={isChatBusy ?? isStoreBusy}
          onClick={() => {
            // Only the id and the two names are passed on, not the whole recommendation. An
            // undefined task is sent as an empty string.
            const { skillId, nameCn, nameEn, task = '' } = skill;
            onSkillTask({ skillId, nameCn, nameEn }, task);
          }}
        >
          {t('detect_skill_try')}
        </Button>
      )}
    </div>
  );
}

/** Skills that the agent thinks would help. */
export function SkillRecommendations({ result, isChatBusy, onSkillTask }: ToolCallProps) {
  const { t } = useTranslation();
  // Anything but a filled list draws nothing, not even the title and the divider. The cast below
  // relies on this check for the list itself.
  if (!Array.isArray(result) || result.length === 0) return null;
  return (
    <div className="DetectSkill">
      <div className="DetectSkill-divider" />
      <div className="DetectSkill-title">{t('detect_skill_title')}</div>
      <div className="DetectSkill-list">
        {(result as SkillRecommendation[]).map((skill) => (
          <SkillCard
            key={skill.listingId ?? skill.skillId}
            skill={skill}
            isChatBusy={isChatBusy}
            onSkillTask={onSkillTask}
          />
        ))}
      </div>
    </div>
  );
}

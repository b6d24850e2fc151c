import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector, useStore } from 'react-redux';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { pickLocalized } from '~/app/base/text/pickLocalized';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { ConversationStore } from '~/chat/engine/store/ConversationStore';
import { acquireSendLock } from '~/chat/engine/conversation/sendLock';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Icon } from '~/ui/icons/Icon';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import './SkillRecommendations.css';

/** A skill that would suit the question. */
interface SkillRecommendation {
  skillId: string;
  listingId?: string;
  nameCn?: string;
  nameEn?: string;
  descriptionCn?: string;
  descriptionEn?: string;
  /** What the skill would do, worded as a question. */
  task?: string;
}

/** Asks the skill's question in its name. Does nothing while another question is on its way. */
function trySkill(store: ConversationStore, { skillId, nameCn, nameEn, task = '' }: SkillRecommendation) {
  const lock = acquireSendLock(store);
  if (!lock) return;
  try {
    const chatMode = FLOW_TYPE_MAP.CREATE_SKILL;
    store.dispatch(a2aActions.setSelectedSkills([{ skillId, nameCn, nameEn }]));
    store.dispatch(a2aActions.setOrvexConfigs({ chatMode }));
    store.dispatch(
      a2aActions.appendQAItem({ question: task, loading: true, chatMode, selectedSkillIds: [skillId] }),
    );
  } finally {
    lock.release();
  }
}

const selectIsBusy = ({ a2a }: ConversationState) =>
  a2a.chatLoading || Boolean(a2a.loading) || a2a.qaList.some((item) => !item.init);

function SkillCard({ skill }: { skill: SkillRecommendation }) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const isBusy = useSelector(selectIsBusy);
  const store = useStore() as unknown as ConversationStore;
  const [isExplained, setIsExplained] = useState(false);
  const name = pickLocalized(skill.nameCn, skill.nameEn, isEnglish);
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
      <Button
        kind="filled"
        isSmall
        className="DetectSkill-card-btn"
        disabled={isBusy}
        onClick={() => trySkill(store, skill)}
      >
        {t('detect_skill_try')}
      </Button>
    </div>
  );
}

/** Skills that the agent thinks would help. */
export function SkillRecommendations({ result }: { result?: unknown }) {
  const { t } = useTranslation();
  if (!Array.isArray(result) || result.length === 0) return null;
  return (
    <div className="DetectSkill">
      <div className="DetectSkill-divider" />
      <div className="DetectSkill-title">{t('detect_skill_title')}</div>
      <div className="DetectSkill-list">
        {(result as SkillRecommendation[]).map((skill) => (
          <SkillCard key={skill.listingId ?? skill.skillId} skill={skill} />
        ))}
      </div>
    </div>
  );
}

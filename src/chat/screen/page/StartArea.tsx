import { Suspense } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { Skill } from '~/chat/skills/skillRecords';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { lazyComponent } from '~/ui/lazyComponent';
import { StatusPanel } from '~/ui/StatusPanel';
import { AssistantWelcomeSkeleton } from '../start/AssistantWelcomeSkeleton';
import { HomeStartScreen } from '../start/HomeStartScreen';
import type { ChatPageState } from './useChatPage';

const ExpertHome = lazyComponent(() => import('../partner/ExpertHome').then((m) => m.ExpertHome));
const SkillIntroCard = lazyComponent(() =>
  import('~/chat/skills/answer/SkillIntroCard').then((m) => m.SkillIntroCard),
);
const WelcomeBanner = lazyComponent(() => import('../start/WelcomeBanner').then((m) => m.WelcomeBanner));

/** Who makes or changes a skill is told first what to write: a message key, "" for everybody else. */
const selectSkillGuide = ({ a2a }: ConversationState) => {
  if (a2a.editingSkill) return 'EditSkillIntro';
  return a2a.sessionMode === 'CREATE_SKILL' ? 'CreateSkillIntro' : '';
};

const empty = <div className="orvex27-welcome-banner" />;

/** What the chat shows before the first question: the first that applies. */
export function StartArea({ page }: { page: ChatPageState }) {
  const { place, partner, guide, fillInput } = page;
  const banner = { showTopBanner: page.hasTopBanner, onTopBannerClick: page.switchHeader };
  const hasExpert = useSelector(({ a2a }: ConversationState) => !!a2a.activeSubAgent);
  const skill: Skill | undefined = useSelector(({ a2a }: ConversationState) => a2a.selectedSkills[0]);
  const skillGuide = useSelector(selectSkillGuide);
  const { t } = useTranslation();
  const isCN = useAppLanguage() !== 'en-US';

  const choose = () => {
    if (partner.isAwaited) return <AssistantWelcomeSkeleton {...banner} />;
    if (partner.person) return <HomeStartScreen assistant={partner.person} {...banner} />;
    if (place.query.has('digitalHuman')) {
      const actions = [{ label: t('tryAgain'), onClick: partner.retry }];
      return <StatusPanel role="alert" title={t('chatPersonUnavailable')} actions={actions} />;
    }
    if (!hasExpert && guide.isPending) return empty;
    if (!hasExpert && guide.startArea) return guide.startArea;
    const start = chooseUsual();
    return hasExpert ? <ExpertHome fillInput={fillInput} otherwise={start} /> : start;
  };
  const chooseUsual = () => {
    if (skillGuide) return <SkillIntroCard text={t(skillGuide)} />;
    if (place.isNewHome) return <HomeStartScreen {...banner} onFillQuestion={fillInput} />;
    if (skill?.introCn || skill?.introEn) return <SkillIntroCard skill={skill} isCN={isCN} />;
    return <WelcomeBanner />;
  };
  return <Suspense fallback={empty}>{choose()}</Suspense>;
}

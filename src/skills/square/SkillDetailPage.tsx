import { useEffect, useState, useSyncExternalStore } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { getDebugMode } from '~/app/base/debugMode';
import { recordOf } from '~/app/base/records/read';
import { pickLocalized } from '~/app/base/text/pickLocalized';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { setPageTitle } from '~/app/host/page/setPageTitle';
import { isPresentIdentity, watchAccount } from '~/app/net/accountScope';
import { skillDescription, skillName } from '~/chat/skills/skillTexts';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Card } from '~/ui/cards/Card';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { ListRow } from '~/ui/controls/ListRow';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { Icon } from '~/ui/icons/Icon';
import { showToast } from '~/ui/showToast';
import { StatusPanel } from '~/ui/StatusPanel';
import { SkillActionSheet } from './SkillActionSheet';
import { type SkillCase, skillCasesOf } from './skillCases';
import './SkillDetailPage.css';
import { useSkillSquare } from './SkillSquareContext';
import type { FoundSkill } from './skillTabs';
import { useSkillActions } from './useSkillActions';

const BACK_AFTER_MS = 300;

function SkillDetail({ found }: { found: FoundSkill }) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const stepBack = useStepBack();
  const { pathname, search, state } = useLocation();
  const isEnglish = useAppLanguage() === 'en-US';
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const { skill, sourceTab } = found;
  const isOwn = skill.sourceType ? skill.sourceType === 'user' : sourceTab === 'created';
  const isCommunity = sourceTab === 'community';
  const actions = useSkillActions(found, {
    isOwn,
    votes: isCommunity || !!skill.communitySkillId,
    syncSkillEnabledState: useSkillSquare().syncSkillEnabledState,
    // The entry itself keeps what the page shows, so that a reload shows it, too.
    onSwitched: (isEnabled) =>
      void navigate(
        { pathname, search },
        { replace: true, state: { ...recordOf(state), skill: { ...skill, isEnabled } } },
      ),
    onDeleted: (isCurrent) =>
      setTimeout(() => {
        if (isCurrent()) stepBack();
      }, BACK_AFTER_MS),
  });
  const { primary, isBusy } = actions;
  const hasMenu = skill.isEnabled || isOwn || (isCommunity && getDebugMode().value);
  const cases = skillCasesOf(skill);

  const openCase = ({ shareId, questionCn, questionEn }: SkillCase) => {
    if (shareId) void navigate(`/SharePreview?wxShareId=${encodeURIComponent(shareId)}`);
    else if (skill.isEnabled) actions.use(pickLocalized(questionCn, questionEn, isEnglish));
    else void showToast(t('SkillCaseNeedEnable'), { duration: 2000 });
  };

  return (
    <div className="orvex-skill-detail-page">
      <div className="orvex-skill-detail-scroll">
        <div className="orvex-skill-detail-hero">
          <h2>{skillName(skill, isEnglish)}</h2>
          <p>{skillDescription(skill, isEnglish)}</p>
        </div>
        {cases.length > 0 && (
          <section id="skillCasesSection" className="orvex-skill-detail-section">
            <h3>
              <Icon name="star" size={18} />
              {t('SkillCasesTitle')}
            </h3>
            <Card id="skillCasesList" className="skill-cases">
              {cases.map((one, position) => (
                <ListRow
                  key={one.shareId || position}
                  className="orvex-skill-case-card"
                  title={pickLocalized(one.questionCn, one.questionEn, isEnglish)}
                  description={pickLocalized(one.answerCn, one.answerEn, isEnglish)}
                  value={<Icon name="next" size={16} />}
                  onClick={() => openCase(one)}
                />
              ))}
            </Card>
          </section>
        )}
      </div>
      <div id="skillDetailActions" className="orvex-skill-detail-actions">
        <Button kind="filled" className="orvex-skill-detail-btn" isBusy={isBusy} onClick={primary.onSelect}>
          {primary.label}
        </Button>
        {hasMenu && (
          <IconButton
            className="orvex-skill-detail-more-btn"
            icon="more"
            label={t('MoreActions')}
            disabled={isBusy}
            onClick={() => setIsMenuOpen(true)}
          />
        )}
      </div>
      <SkillActionSheet of={actions} visible={isMenuOpen} onClose={() => setIsMenuOpen(false)} />
    </div>
  );
}

/** One skill, as the list had it that led here. */
export function SkillDetailPage() {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  const { embedded } = useSkillSquare();
  const found = useLocation().state as (FoundSkill & { owner?: string }) | null;
  const isOwn = useSyncExternalStore(watchAccount, () => isPresentIdentity(found?.owner));
  const title = t('SkillDetailTitle');
  useEffect(() => setPageTitle(title), [title]);
  return (
    <HeaderPage title={title} onBack={stepBack} hasOwnHeader={embedded}>
      {found?.skill && isOwn ? (
        <SkillDetail found={found} />
      ) : (
        <StatusPanel title={t('SkillDetailMissing')} />
      )}
    </HeaderPage>
  );
}

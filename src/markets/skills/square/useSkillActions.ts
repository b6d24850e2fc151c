import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { getDebugMode } from '~/app/base/debugMode';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { confirm } from '~/ui/confirm';
import type { SheetChoice } from '~/ui/sheet/ActionSheet';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { deleteSkill, toggleSkill, voteSkillCompetition } from '../skillsApi';
import { navigateToSkill, navigateToSkillEdit, scheduleSkill } from './openSkillChat';
import { skillActionLabel, type SkillActionKind } from './skillActionLabel';
import type { SkillSquare } from './SkillSquareContext';
import type { FoundSkill } from './skillTabs';

const tell = (words: string, icon: 'success' | 'fail') => void showToast(words, { icon, duration: 2000 });

/** Says how a write has ended, also when its card has gone; nobody hears of another user's. */
async function told(write: () => Promise<unknown>, done: string, failed: string): Promise<void> {
  const scope = getAccountScope();
  try {
    await write();
    if (done) tell(done, 'success');
  } catch (error) {
    console.error('Skill action failed', error);
    if (isAccountScopeReadable(scope)) tell(failed, 'fail');
    throw error;
  }
}

interface SkillActionsOptions {
  /** May be changed, passed on and deleted. */
  isOwn: boolean;
  /** Passing it on is a vote in the community's contest. */
  votes: boolean;
  /** The lists follow the change; see `SkillSquare`. */
  syncSkillEnabledState: SkillSquare['syncSkillEnabledState'];
  onSwitched?: (enabled: boolean) => void;
  onDeleted?: (isCurrent: () => boolean) => void;
}

/** What one can do with one skill, one thing at a time. */
export function useSkillActions(
  found: FoundSkill,
  { isOwn, votes, syncSkillEnabledState, onSwitched, onDeleted }: SkillActionsOptions,
) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const isEnglish = useAppLanguage() === 'en-US';
  const [isSharing, setIsSharing] = useState(false);
  const { busyId, run } = useBusyAction(() => setIsSharing(false));
  const { skill, sourceTab } = found;
  const { skillId, isEnabled = false } = skill;

  const switchTo = (enabled: boolean, isKept = false) => {
    trackEvent(enabled ? 'skill.square.enable' : 'skill.square.disable');
    const write = async () => {
      await toggleSkill({ skillId, enabled });
      syncSkillEnabledState(found, enabled, isKept);
    };
    const words = enabled ? ['SkillEnabled', 'SkillEnableFailed'] : ['SkillDisabled', 'SkillDisableFailed'];
    void run(skillId, () => told(write, t(words[0]), t(words[1])), {
      onSuccess: () => onSwitched?.(enabled),
    });
  };
  const use = (prompt?: string) => navigateToSkill(skill, navigate, prompt);
  const share = () => {
    if (votes) {
      const vote = () => told(() => voteSkillCompetition(skillId), '', t('SkillCompetitionVoteFailed'));
      void run(skillId, vote);
    }
    setIsSharing(true);
  };
  const remove = () =>
    void run(skillId, () => told(() => deleteSkill(skillId), t('deleteSuccess'), t('deleteFail')), {
      confirm: () =>
        confirm({
          title: t('delete'),
          content: t('Agent_DeleteConfirmContent'),
          confirmText: t('delete'),
          isDangerous: true,
        }),
      onSuccess: (_, isCurrent) => onDeleted?.(isCurrent),
    });

  const choice = (kind: SkillActionKind, key: string, act: () => void): SheetChoice => ({
    ...skillActionLabel(kind, t(key)),
    onSelect: act,
  });
  const tracked = (key: string, act: () => void) => () => {
    trackEvent(`skill.square.${key}`);
    act();
  };
  const primary = isEnabled
    ? choice('use', 'SkillUseNow', tracked('use', use))
    : choice('enable', 'SkillEnableAction', () => switchTo(true));
  const listChoices = () => {
    const mayShare = isOwn || (sourceTab === 'community' && getDebugMode().value);
    return [
      primary,
      isOwn &&
        choice(
          'edit',
          'SkillEditConversation',
          tracked('edit', () => navigateToSkillEdit(skill, navigate)),
        ),
      mayShare && choice('share', 'SkillShareAction', share),
      choice(
        'schedule',
        'SkillSchedule',
        tracked('schedule', () => scheduleSkill(skill, navigate, isEnglish)),
      ),
      isEnabled && choice('disable', 'SkillDisableAction', () => switchTo(false)),
      isOwn && choice('delete', 'SkillDeleteAction', tracked('delete', remove)),
    ].filter((one) => one !== false);
  };

  return {
    found,
    isBusy: busyId !== null,
    primary,
    listChoices,
    use,
    switchTo,
    isSharing,
    endSharing: () => setIsSharing(false),
  };
}

export type SkillActions = ReturnType<typeof useSkillActions>;

/*
 * Gathers the actions for one found skill, for a main button and for a sheet of choices.
 * Switching, voting and deleting go through the one `run`, which also supplies the busy state;
 * using, editing and scheduling just navigate. A switch that succeeds is passed to the lists
 * through `syncSkillEnabledState`, and the caller's callbacks follow the outcome.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { getDebugMode } from '~/app/base/debugMode';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { navigateToSkill, navigateToSkillEdit, scheduleSkill } from '~/chat/skills/openSkillChat';
import { deleteSkill, toggleSkill, voteSkillCompetition } from '~/chat/skills/skillsApi';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { confirm } from '~/ui/confirm';
import type { SheetChoice } from '~/ui/sheet/ActionSheet';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { skillActionLabel, type SkillActionKind } from './skillActionLabel';
import type { SkillSquare } from './SkillSquareContext';
import type { FoundSkill } from './skillTabs';

/**
 * The words are fixed when the action starts; the toast comes when the returned function is
 * called.
 */
const tellDone = (words: string) => () => void showToast(words, { icon: 'success', duration: 2000 });
const tellFailed = (words: string) => (error: unknown) => {
  console.error('Skill action failed', error);
  void showToast(words, { icon: 'fail', duration: 2000 });
};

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

  // With `isKept` the skill stays in its group of the first tab, shown as off, instead of leaving
  // it. The event is tracked before the request, so failed attempts count too.
  const switchTo = (enabled: boolean, isKept = false) => {
    trackEvent(enabled ? 'skill.square.enable' : 'skill.square.disable');
    // The order matters: when `toggleSkill` rejects, the lists are never told and keep the old
    // state.
    const write = async () => {
      await toggleSkill({ skillId, enabled });
      syncSkillEnabledState(found, enabled, isKept);
    };
    // First the words for success, then those for failure.
    const words = enabled ? ['SkillEnabled', 'SkillEnableFailed'] : ['SkillDisabled', 'SkillDisableFailed'];
    void run(skillId, write, {
      tell: tellDone(t(words[0])),
      onSuccess: () => onSwitched?.(enabled),
      onError: tellFailed(t(words[1])),
    });
  };
  const use = (prompt?: string) => navigateToSkill(skill, navigate, prompt);
  const share = () => {
    if (votes) {
      const onError = tellFailed(t('SkillCompetitionVoteFailed'));
      // Isn't awaited, so sharing opens right away whatever becomes of the vote; a failure only
      // brings up a toast.
      void run(skillId, () => voteSkillCompetition(skillId), { onError });
    }
    setIsSharing(true);
  };
  // Tracked as soon as it is chosen, thus even if the user then declines the confirmation.
  const remove = () =>
    void run(skillId, () => deleteSkill(skillId), {
      confirm: () =>
        confirm({
          title: t('delete'),
          content: t('Agent_DeleteConfirmContent'),
          confirmText: t('delete'),
          isDangerous: true,
        }),
      tell: tellDone(t('deleteSuccess')),
      onSuccess: (_, isCurrent) => onDeleted?.(isCurrent),
      onError: tellFailed(t('deleteFail')),
    });

  const choice = (kind: SkillActionKind, key: string, act: () => void): SheetChoice => ({
    ...skillActionLabel(kind, t(key)),
    onSelect: act,
  });
  const tracked = (key: string, act: () => void) => () => {
    trackEvent(`skill.square.${key}`);
    act();
  };
  // `switchTo` tracks its own event, so wrapping it in `tracked` as well would count it twice.
  const primary = isEnabled
    ? choice('use', 'SkillUseNow', tracked('use', use))
    : choice('enable', 'SkillEnableAction', () => switchTo(true));
  // A function, so that debug mode is read when the choices are asked for. An own skill that is on
  // gets six: use, edit, share, schedule, disable and delete. Someone else's that is off gets two,
  // enable and schedule, plus sharing if it is from the community and debug mode is on.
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

import { useId } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { ProgressLine } from '~/ui/load/ProgressLine';
import { AccountIconSet } from '../../my/AccountIconSet';
import { AuthenticatedGrowthImage } from '../AuthenticatedGrowthImage';
import { type GrowthTask, isManualTaskPending } from '../growthRecords';
import './GrowthTaskRow.css';

const { BadgeStarIcon } = AccountIconSet;
const INVITATION = '/personalCenter/invitation-code';

interface GrowthTaskRowProps {
  task: GrowthTask;
  /** Its reward is being claimed. */
  isClaiming: boolean;
  canClaim: boolean;
  isGoing: boolean;
  onClaim: () => void;
  onGo: () => void;
}

/** A task with what it brings, how far it is, and the next thing to do for it. */
export function GrowthTaskRow({ task, isClaiming, canClaim, isGoing, onClaim, onGo }: GrowthTaskRowProps) {
  const { t } = useTranslation();
  const nameId = useId();
  const { status, action, progress, targetValue, rewardPoints, rewardBadgeCode, rewardBadgeName } = task;
  // Some texts are keys of our own.
  const say = (text: string) => (text.startsWith('growthPlan.') ? t(text) : text);
  const name = say(task.taskName) || task.taskCode;
  const isPending = isManualTaskPending(task);
  const isUnsupported = task.taskType === 'unsupported';
  const goText =
    action === INVITATION
      ? t('growthPlanTaskInvite')
      : t(isPending ? 'growthPlanTaskGo' : 'growthPlanTaskInProgress');

  const act = () => {
    if (status === 2) return <span className="growth-task__claimed">{t('growthPlanTaskClaimed')}</span>;
    if (status === 1) {
      return (
        <Button
          kind="filled"
          isSmall
          isBusy={isClaiming}
          disabled={!canClaim && !isClaiming}
          aria-describedby={nameId}
          onClick={onClaim}
        >
          {t('growthPlanTaskClaim')}
        </Button>
      );
    }
    if (isUnsupported || !action) return null;
    return (
      <Button isSmall disabled={isGoing} aria-describedby={nameId} onClick={onGo}>
        {goText}
      </Button>
    );
  };

  return (
    <li className={`growth-task${status === 2 ? ' is-claimed' : ''}`}>
      <AuthenticatedGrowthImage
        className="growth-task__icon"
        src={task.icon}
        alt={name}
        fallbackText={name}
      />
      <div className="growth-task__text">
        <h3>
          <span id={nameId}>{name}</span>
          {!!rewardPoints && rewardPoints > 0 && (
            <span className="growth-task__chip">
              {t('growthPlanTaskRewardPoints', { points: rewardPoints })}
            </span>
          )}
          {rewardBadgeCode && (
            <span className="growth-task__chip growth-task__chip--badge" title={rewardBadgeName}>
              <BadgeStarIcon />
              {rewardBadgeName || t('growthPlanTaskBadgeReward')}
            </span>
          )}
        </h3>
        <p>{say(task.description)}</p>
        {status === 0 && isUnsupported && <p>{t('growthPlanTaskUnsupported')}</p>}
        <div className="growth-task__foot">
          {!isPending && (
            <div className="growth-task__progress">
              <ProgressLine label={name} value={progress} most={targetValue} />
              {progress}/{targetValue}
            </div>
          )}
          {act()}
        </div>
      </div>
    </li>
  );
}

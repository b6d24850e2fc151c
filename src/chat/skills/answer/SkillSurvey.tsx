/*
 * Takes a star rating and sends it to the service, asking for reasons first when the rating is
 * low. Four or five stars are sent at once; one to three open the sheet, whose two ways out both
 * end in submit. A success swaps the stars for thanks and posts a tracking event, while a failure
 * leaves the survey open for another try.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FEEDBACK, postTrackingEvent } from '~/chat/render/text/tracing/postTrackingEvent';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { submitSkillSurvey } from '../skillsApi';
import './SkillSurvey.css';
import { SkillSurveySheet } from './SkillSurveySheet';

const STARS = [1, 2, 3, 4, 5];
/** With fewer stars we ask what was missing. */
const CONTENT_FROM = 4;

interface SkillSurveyProps {
  taskId: string;
  contextId: string;
}

/** Asks once how good an answer by a skill was. */
export function SkillSurvey({ taskId, contextId }: SkillSurveyProps) {
  const { t } = useTranslation();
  const [star, setStar] = useState(0);
  const [isAsking, setIsAsking] = useState(false);
  const [isSent, setIsSent] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);
  const [isOver, setIsOver] = useState(false);
  const { busyId, run } = useBusyAction(() => setIsOver(true));
  // Both ids go into the request, so without either of them nothing is asked.
  if (isOver || !taskId || !contextId) return null;

  const submit = (count: number, reasons: readonly string[] = [], content = '') => {
    // Joined with commas: ['a', 'b'] becomes 'a,b', and no reasons become ''.
    const feedbackType = reasons.join();
    void run(taskId, () => submitSkillSurvey({ content, contextId, feedbackType, star: count, taskId }), {
      onSuccess: () => {
        setIsSent(true);
        setIsAsking(false);
        // Three stars count as -1 and four as 1, the same border that decides whether the sheet
        // opens.
        const rating = count < CONTENT_FROM ? -1 : 1;
        const feedback = { rating, star: count, feedbackContent: content, feedbackType };
        const properties = { ...feedback, chatID: contextId, taskID: taskId };
        // Caught here on its own, so a lost tracking event doesn't turn a survey already accepted
        // into a failed one.
        postTrackingEvent({ action: FEEDBACK, properties }).catch((error: unknown) =>
          console.error('Failed to send skill survey tracking event:', error),
        );
      },
      onError: () => {
        setHasFailed(true);
        void showToast(t('feedback_submit_failed'), { icon: 'fail' });
      },
    });
  };
  /** Whoever wants to leave isn't held by a service that is down. */
  const skip = () => {
    // The first skip keeps the sheet open until the service accepts the rating. If that fails, the
    // next skip closes the sheet at once and still sends the stars again, without reasons or
    // comment.
    if (hasFailed) setIsAsking(false);
    submit(star);
  };
  const choose = (count: number) => {
    if (busyId) return;
    // The sheet sends this star later. The direct submit below passes count instead, since star
    // still has its old value during this call.
    setStar(count);
    if (count < CONTENT_FROM) setIsAsking(true);
    else submit(count);
  };

  return (
    <div className="skill-survey" role="status">
      {isSent ? (
        <p className="skill-survey-thanks">
          {t(star < CONTENT_FROM ? 'skill.survey.received' : 'skill.survey.thanks')}
        </p>
      ) : (
        <>
          <span className="skill-survey-title">{t('skill.survey.prompt')}</span>
          <span className="skill-survey-stars">
            {STARS.map((count) => (
              <button
                key={count}
                type="button"
                className={`skill-survey-star ${count <= star ? 'active' : ''}`}
                aria-label={`${count} ★`}
                aria-pressed={count === star}
                {...pressableWhen(busyId === null, () => choose(count))}
              >
                ★
              </button>
            ))}
          </span>
        </>
      )}
      <SkillSurveySheet
        visible={isAsking}
        isBusy={busyId !== null}
        onSkip={skip}
        onSubmit={(reasons, comment) => submit(star, reasons, comment)}
      />
    </div>
  );
}

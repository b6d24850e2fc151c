/*
 * Holds the state of the vote buttons under one answer and sends the votes through submit. A like
 * goes out at once, while a dislike first raises isComplaining and is sent when complain is
 * called. The ticket from begin keeps submissions to one at a time, and a change of account clears
 * the vote.
 */
import { useState } from 'react';
import { getUserId } from '~/app/host/hostUser';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import type { AnswerRecord } from './AnswerRecord';
import { type Complaint, submitDislikeFeedback, submitLikeFeedback } from './submitFeedback';
import { trackFooterAction } from './trackFooterAction';
import { useScopedAction } from './useScopedAction';

/** The reader's vote on one answer. It isn't asked back from the service: it lives as long as the answer is shown. */
export function useAppraisal(answer: AnswerRecord, pageFlag: string) {
  const [vote, setVote] = useState<'like' | 'dislike' | null>(null);
  const [isComplaining, setComplaining] = useState(false);
  const { busy, begin } = useScopedAction(() => setVote(null));

  const trackVote = (newVote: 'like' | 'dislike') =>
    trackEvent(`chat.answer.${newVote}`, {
      question: answer.question,
      answer: answer.answer,
      userID: getUserId(),
    });

  async function submit(newVote: 'like' | 'dislike', send: () => Promise<boolean>): Promise<void> {
    const ticket = begin();
    // Without a ticket another submission is running or nobody is signed in, so nothing is sent or
    // shown.
    if (!ticket) return;
    // send has to resolve to false on failure, since a rejection would skip finish and leave busy
    // set.
    const isAccepted = await send();
    // After an account change or an unmount the ticket isn't current, so a late reply shows no
    // toast and sets no vote.
    if (ticket.isCurrent()) {
      void showToast(translate(isAccepted ? 'FeedbackSubmissionSuccess' : 'FeedbackbackPleaseTryAgain'));
      if (isAccepted) {
        setVote(newVote);
        setComplaining(false);
      }
    }
    ticket.finish();
  }

  return {
    vote,
    busy,
    isComplaining,
    like() {
      if (busy) return;
      // A second tap takes the vote back on the screen alone; nothing is sent.
      if (vote === 'like') {
        setVote(null);
        return;
      }
      trackFooterAction('like');
      void submit('like', () => {
        // Tracked inside send, so that a like without a ticket doesn't raise this event.
        trackVote('like');
        return submitLikeFeedback(pageFlag, answer);
      });
    },
    /** Asks first what is wrong with the answer. */
    dislike() {
      if (busy || !answer.taskId || !answer.topicId) return;
      if (vote === 'dislike') {
        setVote(null);
        return;
      }
      trackFooterAction('dislike');
      trackVote('dislike');
      setComplaining(true);
    },
    complain: (complaint: Complaint) =>
      submit('dislike', () => submitDislikeFeedback(pageFlag, answer, complaint)),
    endComplaint: () => setComplaining(false),
  };
}

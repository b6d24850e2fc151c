import { submitAnswerFeedback } from '~/account/service/answerFeedbackApi';
import type { AnswerRecord } from './AnswerRecord';

/** What the reader misses in an answer. */
export interface Complaint {
  feedbackType: string;
  detailedFeedback: string;
}

interface Vote extends Complaint {
  appraise: '赞' | '踩';
}

/** Votes count in the chat alone; elsewhere they only colour the button. False when the service didn't take it. */
async function submit(pageFlag: string, answer: AnswerRecord, vote: Vote): Promise<boolean> {
  if (pageFlag !== 'orvexChat') return true;
  try {
    await submitAnswerFeedback({ ...answer, ...vote });
    return true;
  } catch (error) {
    console.error('Answer feedback failed:', error);
    return false;
  }
}

export const submitLikeFeedback = (pageFlag: string, answer: AnswerRecord): Promise<boolean> =>
  submit(pageFlag, answer, { appraise: '赞', feedbackType: '无', detailedFeedback: '无' });

export const submitDislikeFeedback = (
  pageFlag: string,
  answer: AnswerRecord,
  complaint: Complaint,
): Promise<boolean> => submit(pageFlag, answer, { appraise: '踩', ...complaint });

import { callService } from '~/app/net/callService';
import { requestGet } from '~/app/net/requestLayer';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { assertCodeZero } from './assertCodeZero';

export interface AnswerFeedback {
  taskId: string;
  /** The conversation. */
  topicId: string;
  messageId?: string;
  /** "赞" or "踩". */
  appraise: string;
  feedbackType: string;
  detailedFeedback: string;
  question: string;
  answer: string;
}

/** Leaving the screen doesn't take a vote back; sent twice it would count twice. */
export function submitAnswerFeedback(feedback: AnswerFeedback): Promise<void> {
  const { taskId, topicId, messageId, appraise, feedbackType, detailedFeedback, question, answer } = feedback;
  const submit = (signal: AbortSignal) =>
    callService({
      url: '/api/feedback/submit',
      method: 'POST',
      params: {
        messageId: messageId || taskId,
        topicId: topicId || taskId,
        rating: appraise.includes('赞') ? 1 : -1,
        feedbackType,
        feedbackDetail: detailedFeedback,
        userQuestion: question,
        answerText: answer,
      },
      signal,
      useGlobalController: false,
      read: (data, reply) => {
        assertCodeZero(data, reply);
        if (data === reply) throw new Error('The vote was not recorded');
      },
    });
  return runAccountScopedRequest(() => withTimeLimit(submit), { write: true });
}

/** The reasons that a dislike may name, as the service words them. */
export const getFeedbackOptions = (): Promise<unknown> =>
  requestGet({ url: '/api/feedback/options', useGlobalController: false });

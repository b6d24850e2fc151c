import { request, requestGet } from '~/app/net/requestLayer';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';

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

/** The service's own word on whether it has taken the feedback. */
function isAccepted(reply: unknown): boolean {
  const { code, success, error, data } = Object(reply) as Record<string, unknown>;
  return code === 0 && !error && success !== false && data !== undefined && data !== false;
}

/** Leaving the screen doesn't take a vote back; sent twice it would count twice. */
export async function submitAnswerFeedback(feedback: AnswerFeedback): Promise<void> {
  const { taskId, topicId, messageId, appraise, feedbackType, detailedFeedback, question, answer } = feedback;
  const reply = await runAccountScopedRequest(
    () =>
      request<{ message?: string }>({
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
        swallowHttpError: false,
        retryOnSessionError: false,
        useGlobalController: false,
      }),
    { write: true },
  );
  if (!isAccepted(reply)) throw new Error(reply?.message || 'Invalid feedback response');
}

/** The reasons that a dislike may name, as the service words them. */
export const getFeedbackOptions = (): Promise<unknown> =>
  requestGet({ url: '/api/feedback/options', useGlobalController: false });

import { whenLate } from './whenLate';

/**
 * Fails, in the reader's words, when there is no answer in time. One that comes later only calls `lookAgain`: what was told
 * as failed has been done after all.
 */
export const failWhenLate = <Answer>(answer: Promise<Answer>, lookAgain?: () => unknown): Promise<Answer> =>
  new Promise((resolve, reject) => {
    const giveUp = (error: Error) => {
      reject(error);
      answer.then(lookAgain).catch(() => undefined);
    };
    whenLate(answer, giveUp).then(resolve, reject);
  });

import { whenLate } from './whenLate';

/** Fails, in the reader's words, when there is no answer in time; a later one reaches nobody. */
export const failWhenLate = <Answer>(answer: Promise<Answer>): Promise<Answer> =>
  new Promise((resolve, reject) => {
    whenLate(answer, reject).then(resolve, reject);
  });

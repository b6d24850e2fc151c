import { showToast } from './showToast';

/**
 * For the `onError` of `useBusyAction`: shows why an action has failed beside its button, and as a toast to whoever has
 * left that screen.
 */
export const tellBeside =
  (show: (words: string) => void, wordsOf: (error: unknown) => string) =>
  (error: unknown, isCurrent: () => boolean): void => {
    if (isCurrent()) show(wordsOf(error));
    else void showToast(wordsOf(error), { icon: 'fail' });
  };

/** Raised on the window when the user's list of personal assistants has changed; `detail.source` may say by whom. */
export const ASSISTANTS_CHANGED_EVENT = 'orvex:personal-assistants-changed';

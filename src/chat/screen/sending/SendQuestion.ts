/** Turns a text of the composer into a question of the conversation; false when it wasn't sent. */
export type SendQuestion = (question: string, options?: { questionType?: string }) => Promise<boolean>;

/** Puts a text into the input bar, without sending it. */
export type FillInput = (text?: string, options?: { focus?: boolean }) => void;

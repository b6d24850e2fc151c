import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';

/** Turns a text of the composer into a question of the conversation; false when it wasn't sent. */
export type SendQuestion = (question: string, options?: { questionType?: string }) => Promise<boolean>;

/** Puts a text into the input bar, without sending it. */
export type FillInput = (text?: string, options?: { focus?: boolean }) => void;

/** The page on which a question is being sent, as it is now. */
export interface SendingPage {
  isNewHome: boolean;
  /** The message box that gets the question back when it doesn't arrive. */
  boxName: string;
  /** It speaks to whom its address says. */
  isReady: boolean;
  /** Names the partner; another one ends a send that is under way. */
  personKey: string;
  /** The advisor's digital human that answers. */
  person: PersonalAssistant | null;
}

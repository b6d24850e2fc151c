import type { ReactNode } from 'react';
import type { FillInput, SendQuestion } from '../sending/SendQuestion';

export interface NewbieGuideOptions {
  /** The page is the home of the assistant. */
  isNewHome: boolean;
  /** A conversation, or the person it is with, is still loading. */
  isBusy: boolean;
  isRevealing: boolean;
  sendQuestion: SendQuestion;
  fillInput: FillInput;
}

/** What changes on the page for somebody who has never asked anything. */
export interface NewbieGuide {
  variant: 'A' | 'B' | null;
  /** Nobody knows yet whether the user is new: the start area stays empty. */
  isPending: boolean;
  /** In place of the start screen while a variant is active. */
  startArea: ReactNode;
  /** Popups that announce rewards. */
  popups: ReactNode;
  /** In place of the page's own send. */
  send: SendQuestion;
  /** Told every text of the input bar; absent while nobody listens. */
  onValueChange?: (text: string) => void;
  /** Id of a finished conversation that opens next and is to be replayed; "" without one. */
  takePendingCase: () => string;
}

export const useNewbieGuide = ({ sendQuestion }: NewbieGuideOptions): NewbieGuide => ({
  variant: null,
  isPending: false,
  startArea: null,
  popups: null,
  send: sendQuestion,
  takePendingCase: () => '',
});

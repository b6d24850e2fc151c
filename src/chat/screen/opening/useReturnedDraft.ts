import { useEffect, useRef } from 'react';
import { useLocation } from 'react-router';
import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import type { ChatPlace } from '../page/useChatPlace';
import type { FillInput } from '../sending/SendQuestion';

/** What an entry of the history keeps of the message box, for whoever typed it. */
export const draftState = (draft: string) => ({ draft, draftOwner: getAccountScope().identity });

function readDraft(state: unknown): string {
  const { draft, draftOwner } = Object(state) as Partial<ReturnType<typeof draftState>>;
  return draft && isPresentIdentity(draftOwner) ? draft : '';
}

/** Puts back what was typed before the user left for a page from which he has now returned. */
export function useReturnedDraft(
  /** Undefined while the page has no input bar. */
  fillInput: FillInput | undefined,
  changeQuery: ChatPlace['changeQuery'],
): void {
  const { state } = useLocation();
  const draft = useRef('');
  // Tidying up the address drops it. Whoever is back at once finds the page still drawn.
  useEffect(() => {
    draft.current = readDraft(state) || draft.current;
  }, [state]);
  useEffect(() => {
    if (!draft.current || !fillInput) return;
    fillInput(draft.current, { focus: false });
    draft.current = '';
    changeQuery(() => undefined);
  }, [state, fillInput, changeQuery]);
}

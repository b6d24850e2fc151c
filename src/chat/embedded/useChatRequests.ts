import { type RefObject, useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { useLocation, useNavigate } from 'react-router';
import { recordOf } from '~/app/base/records/read';
import type { QuestionInputBarHandle } from '~/chat/composer/bar/QuestionInputBarProps';
import {
  assetsActions,
  selectChatLaunchPayload,
  selectInputDraft,
  selectIsChatSheetOpen,
} from '~/chat/engine/store/assetsSlice';

interface ChatRequests {
  isActive: boolean;
  /** The chat is a page of its own, opened with what to ask. */
  isRoute: boolean;
  input: RefObject<QuestionInputBarHandle | null>;
  send: (question: string) => boolean;
}

const textIn = (record: unknown, name: 'ask' | 'draft'): string => {
  const text = recordOf(record)[name];
  return typeof text === 'string' ? text : '';
};

/** Takes what other screens want asked: drafts go into the message box, questions leave at once. Each counts once. */
export function useChatRequests({ isActive, isRoute, input, send }: ChatRequests): void {
  const dispatch = useDispatch();
  const navigate = useNavigate();
  const { pathname, search, state } = useLocation();
  const isSheetOpen = useSelector(selectIsChatSheetOpen);
  const draft = useSelector(selectInputDraft);
  const payload = useSelector(selectChatLaunchPayload);

  useEffect(() => {
    if (!isActive || !isSheetOpen || !draft?.value || !input.current) return;
    input.current.externalInput(draft.value);
    dispatch(assetsActions.consumeInputDraft());
  }, [isActive, isSheetOpen, draft, input, dispatch]);

  useEffect(() => {
    const ask = textIn(payload, 'ask');
    if (!isActive || !ask) return;
    // While an answer runs the question waits where it can be seen.
    if (!send(ask)) input.current?.externalInput(ask);
    dispatch(assetsActions.consumeChatLaunchPayload());
  }, [isActive, payload, input, send, dispatch]);

  useEffect(() => {
    const [ask, prepared] = [textIn(state, 'ask'), textIn(state, 'draft')];
    if (!isActive || !isRoute || !(ask || prepared)) return;
    if (prepared) input.current?.externalInput(prepared);
    if (ask) send(ask);
    // Going back and forth doesn't ask again.
    const { ask: _ask, draft: _draft, ...rest } = recordOf(state);
    const left = Object.keys(rest).length > 0 ? rest : null;
    void navigate(pathname + search, { replace: true, state: left });
  }, [isActive, isRoute, state, pathname, search, input, send, navigate]);
}

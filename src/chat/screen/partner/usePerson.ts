import { useEffect, useReducer, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { appStore } from '~/chat/engine/store/store';
import { ASSISTANTS_CHANGED_EVENT } from '~/chat/partners/assistantsChangedEvent';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { resetConversation } from '~/chat/session/resetConversation';
import type { ChatPlace } from '../page/useChatPlace';

export interface ChatPerson {
  /** Names the partner and the account that talks to him: what was begun under another one is void. */
  key: string;
  /** The advisor's digital human that answers; null in a chat with the assistant. */
  person: PersonalAssistant | null;
  /** The address names a digital human that hasn't been found yet. */
  isAwaited: boolean;
  /** The page speaks to whom the address says. */
  isReady: boolean;
  /** Looks for the digital human once more. */
  retry: () => void;
}

/** Few users talk to advisors. */
const loadTwin = () =>
  Promise.all([import('~/chat/partners/personalAssistantApi'), import('~/chat/session/digitalTwin')]);

/** Makes the conversation one with the digital human in the address, or with the assistant again. */
export function usePerson({ query, personIds }: ChatPlace): ChatPerson {
  const { relationshipId = '', digitalHumanId = '' } = personIds ?? {};
  const key = `${relationshipId}:${digitalHumanId}:${useOwnerKey()}`;
  const [attempt, retry] = useReducer((count: number) => count + 1, 0);
  const [found, setFound] = useState<{ key: string; person: PersonalAssistant | null }>();
  const isPersonsAgent = useSelector(({ a2a }: ConversationState) => !!a2a.qaContextInfo.personalAssistant);
  const sought = found?.key === key ? found : undefined;
  const person = sought?.person ?? null;
  const latest = useRef(sought);
  useEffect(() => {
    latest.current = sought;
  });

  useEffect(() => {
    let isOver = false;
    const find = async () => {
      if (!relationshipId) {
        if (appStore.getState().a2a.qaContextInfo.personalAssistant) resetConversation();
        return;
      }
      const [{ findPersonalAssistant }, { createDigitalTwinClient, applyDigitalTwin }] = await loadTwin();
      if (isOver) return;
      resetConversation({ client: createDigitalTwinClient() });
      const ids = { relationshipId, digitalHumanId };
      // The service may have failed for a moment, or the list may be older than the advisor.
      const assistant =
        (await findPersonalAssistant(ids)) ?? (await findPersonalAssistant(ids, '', { force: true }));
      if (isOver) return;
      if (assistant) applyDigitalTwin(assistant);
      else void showToast(translate('chatPersonUnavailable'));
      setFound({ key, person: assistant ?? null });
    };
    // Only loading code can fail here.
    find().catch((error: unknown) => {
      console.error('Advisor could not be found', error);
      if (!isOver) setFound({ key, person: null });
    });
    return () => {
      isOver = true;
      setFound(undefined);
    };
  }, [key, relationshipId, digitalHumanId, attempt]);

  // The advisor may have another name or picture by now, or couldn't be read at first.
  useEffect(() => {
    if (!relationshipId) return undefined;
    let isOver = false;
    const update = async () => {
      const [{ findPersonalAssistant }, { applyDigitalTwin }] = await loadTwin();
      const ids = { relationshipId, digitalHumanId };
      const assistant = await findPersonalAssistant(ids, '', { force: true });
      if (isOver || !assistant || !latest.current) return;
      applyDigitalTwin(assistant);
      setFound({ key, person: assistant });
    };
    const listener = () => void update();
    window.addEventListener(ASSISTANTS_CHANGED_EVENT, listener);
    return () => {
      isOver = true;
      window.removeEventListener(ASSISTANTS_CHANGED_EVENT, listener);
    };
  }, [key, relationshipId, digitalHumanId]);

  return {
    key,
    person,
    isAwaited: !!relationshipId && !sought,
    isReady: query.has('digitalHuman') ? !!person : !isPersonsAgent,
    retry,
  };
}

import { useCallback, useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { chatModeForConversationMode } from '~/app/base/conversation/conversationMode';
import { getDefaultConversationMode } from '~/app/host/defaultConversationMode';
import { keepTyped } from '~/app/net/typedTexts';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { appStore } from '~/chat/engine/store/store';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import type { RemakeAttachment } from '~/chat/engine/conversation/assistantHandoff';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import type { ChatPlace } from '../page/useChatPlace';
import type { ChatPerson } from '../partner/usePerson';
import type { FillInput } from '../sending/SendQuestion';
import { startNewSession } from '~/chat/session/startNewSession';
import { useDefaultMode } from './useDefaultMode';
import { useHandoff } from './useHandoff';

declare global {
  interface Window {
    /** A prompt that another screen has prepared for the chat. */
    __orvexRemakePayload?: unknown;
  }
}

const skillOf = (path: string) => new URLSearchParams(path.split('?')[1]).get('skillMeta');

function readSkill(text: string): SelectedSkill | undefined {
  try {
    const skill = JSON.parse(text) as Partial<SelectedSkill> | null;
    return typeof skill?.skillId === 'string' && skill.skillId.trim() ? (skill as SelectedSkill) : undefined;
  } catch {
    return undefined;
  }
}

/** Whoever leads here from a page of this one has set the chat up already, perhaps with a question for the box. */
const isSetUpFor = ({ skillId }: SelectedSkill) => {
  const { qaList, selectedSkills } = appStore.getState().a2a;
  return !qaList.length && selectedSkills[0]?.skillId === skillId;
};

async function beginNewChat(person: PersonalAssistant | null): Promise<void> {
  const { chatMode, selectedSkills } = chatModeForConversationMode(getDefaultConversationMode());
  startNewSession({ targetChatMode: chatMode, selectedSkills });
  if (!person) return;
  const { applyDigitalTwin, createDigitalTwinClient } = await import('~/chat/session/digitalTwin');
  applyDigitalTwin(person, createDigitalTwinClient());
}

/** The page can be used without what comes along. */
const logFailure = (error: unknown) => console.error('Entry into the chat failed', error);

const attachBoard = (board: RemakeAttachment) => {
  import('~/chat/session/attachRemakeBoard')
    .then(({ attachRemakeBoard }) => attachRemakeBoard(board))
    .catch(logFailure);
};

/**
 * The ways into the chat that bring something along: another page's conversation, a new chat, a skill, a prompt. Gives
 * another key with every new chat, for the input bar to start afresh.
 */
export function useEntries(
  place: ChatPlace,
  partner: ChatPerson,
  /** Undefined while the page has no input bar. */
  fillInput: FillInput | undefined,
): string {
  const { query, conversationId, boxName, changeQuery } = place;
  const { person, isReady } = partner;
  const [chatKey, setChatKey] = useState('');
  const handledSkill = useRef<string>(null);
  const focusesInput = useRef(true);

  const noteHandoff = useCallback((path: string) => {
    // The conversation has come with its skill.
    handledSkill.current = skillOf(path);
  }, []);
  useHandoff(noteHandoff, attachBoard);

  const bringsMode = !!conversationId || ['newChat', 'skillMeta', 'remake'].some((name) => query.has(name));
  useDefaultMode(!bringsMode);

  const newChat = query.get('newChat') ?? '';
  useEffect(() => {
    if (!newChat || newChat === chatKey || !isReady) return;
    keepTyped(boxName, '');
    setChatKey(newChat);
    void beginNewChat(person);
    changeQuery((values) => values.delete('newChat'));
  }, [newChat, chatKey, isReady, person, boxName, changeQuery]);

  const skillMeta = query.get('skillMeta');
  useEffect(() => {
    if (!skillMeta || conversationId || skillMeta === handledSkill.current) return;
    handledSkill.current = skillMeta;
    const skill = readSkill(skillMeta);
    if (!skill || isSetUpFor(skill)) return;
    startNewSession({ targetChatMode: FLOW_TYPE_MAP.AGENT, selectedSkills: [skill] });
  }, [skillMeta, conversationId]);

  const remake = query.get('remake');
  useEffect(() => {
    const take = () => {
      if (!window.__orvexRemakePayload) return;
      const begin = ({ takeRemake }: typeof import('./takeRemake')) => {
        focusesInput.current = takeRemake() ?? focusesInput.current;
      };
      import('./takeRemake').then(begin).catch(logFailure);
    };
    take();
    window.addEventListener('orvex:remake', take);
    return () => window.removeEventListener('orvex:remake', take);
  }, [remake]);

  const pendingPrompt = useSelector(({ a2a }: ConversationState) =>
    a2a.chatLoading ? '' : a2a.pendingPrompt,
  );
  useEffect(() => {
    if (!pendingPrompt || !fillInput) return;
    const place = ({ placePendingPrompt }: typeof import('./placePendingPrompt')) => {
      placePendingPrompt((text) => fillInput(text, { focus: focusesInput.current }));
      focusesInput.current = true;
    };
    import('./placePendingPrompt').then(place).catch(logFailure);
  }, [pendingPrompt, fillInput]);

  return chatKey;
}

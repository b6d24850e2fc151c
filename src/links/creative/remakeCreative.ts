/*
 * Takes a creative into a chat where it can be changed, and offers the same data to hosts with
 * their own button. `remakeCreative` tries the native chat first and falls back to a new agent
 * session in the web chat. `useRemakePayload` keeps the window's payload in step with the creative
 * that shows.
 */
import { useEffect } from 'react';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { openChatWithHandoff } from '~/chat/engine/conversation/assistantHandoff';
import { LINK_REMAKE_SOURCE } from '~/chat/engine/conversation/composerModeLock';
import { attachRemakeBoard } from '~/chat/session/attachRemakeBoard';
import { openRemakeChat } from '~/chat/session/openRemakeChat';
import { startNewSession } from '~/chat/session/startNewSession';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { type Creative, creativeRemakePrompt } from '../creativeApi';

declare global {
  interface Window {
    /** Of the creative that shows, for hosts with a button of their own to remake it. */
    __orvexCreativeRemakePayload?: object;
  }
}

/** Opens the chat with the creative, for the advisor to say what is to be different. */
export function remakeCreative({ previewUrl, name }: Creative, navigate: (path: string) => void): void {
  const context = { source: LINK_REMAKE_SOURCE, previewUrl, name };
  // Once this has opened the chat, the rest must not run, or a second session would start.
  if (openRemakeChat({ prompt: creativeRemakePrompt, navigate, context, nativeOnly: true })) return;
  startNewSession({
    targetChatMode: FLOW_TYPE_MAP.AGENT,
    pendingPrompt: creativeRemakePrompt,
    entrySource: LINK_REMAKE_SOURCE,
  });
  const board = { previewUrl, name };
  const path = '/zoltGPT/true?focus=1';
  // The board travels with the handoff. It is attached here only when the handoff wasn't taken,
  // and only if there is a preview.
  const isHandedOver = openChatWithHandoff({ path, navigate, remakeBoardAttachment: board });
  void showToast(translate('linkToastRemakeHandoff'));
  if (!isHandedOver && previewUrl) void attachRemakeBoard(board);
}

export function useRemakePayload(creative: Creative | undefined): void {
  // Texts as dependencies keep the payload in place when an equal creative arrives as a new
  // object; they are empty until one has loaded.
  const { previewUrl = '', name = '' } = creative ?? {};
  useEffect(() => {
    const isTaken = !!window.webkit?.messageHandlers?.orvexRemake?.postMessage;
    const payload = {
      ...(isTaken && { source: LINK_REMAKE_SOURCE }),
      prompt: creativeRemakePrompt,
      previewUrl,
      name,
    };
    window.__orvexCreativeRemakePayload = payload;
    return () => {
      // Another payload may stand there by now, so only this effect's own is removed.
      if (window.__orvexCreativeRemakePayload === payload) delete window.__orvexCreativeRemakePayload;
    };
  }, [previewUrl, name]);
}

import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';
import type { ConversationState, ConversationStore } from '~/chat/engine/store/ConversationStore';
import { createNativeFilePickers, type NativeFilePickers } from './nativeFilePickers';

/** While its owner is on the screen, what the host uploads becomes an attachment of the next question. */
export function useNativeFilePickers({ enabled = true } = {}): NativeFilePickers {
  const store: ConversationStore = useStore<ConversationState>();
  const [pickers] = useState(() => createNativeFilePickers(store));
  useEffect(() => (enabled ? pickers.attach() : undefined), [enabled, pickers]);
  return pickers;
}

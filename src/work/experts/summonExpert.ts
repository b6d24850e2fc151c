import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { setPartner } from '~/chat/composer/pickers/modes/setPartner';
import { openChatWithHandoff } from '~/chat/engine/conversation/assistantHandoff';
import { startNewSession } from '~/chat/session/startNewSession';
import type { Expert } from '~/chat/experts/expertRecords';

interface Summons {
  expert: Expert;
  navigate: (path: string) => void;
  /** Waits in the message box: the user may change it before it is sent. */
  pendingPrompt?: string;
}

/** Begins a conversation with the expert and opens it. */
export function summonExpert({ expert, navigate, pendingPrompt }: Summons): void {
  startNewSession({ targetChatMode: FLOW_TYPE_MAP.AGENT, pendingPrompt });
  setPartner(expert);
  openChatWithHandoff({ path: '/zoltGPT/true', navigate });
}

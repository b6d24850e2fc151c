import type { WxBot } from './wxBotApi';

const BINDING = [
  'provisioning',
  'starting',
  'waiting_qrcode',
  'waiting_scan',
  'applying_credentials',
  'waiting_runtime_ready',
];
const KNOWN = [...BINDING, 'bound', 'disconnected', 'failed', 'restarting'];

export interface BotFacts {
  bot: WxBot | null;
  isBound: boolean;
  /** A binding is under way, begun here or elsewhere. */
  isBinding: boolean;
  isRestarting: boolean;
  hasInstance: boolean;
  /** Names the text for how the bot is. */
  state: string;
}

/** What the service's record of a bot means for the reader, who may have asked for a restart that it doesn't know of yet. */
export function botFacts(bot: WxBot | null, isRestartAsked = false): BotFacts {
  const { uiState = '', bindStatus, activeRestartSessionId, instanceId } = bot ?? {};
  const isRestarting = isRestartAsked || uiState === 'restarting' || !!activeRestartSessionId;
  return {
    bot,
    isBound: bindStatus === 'bound',
    isBinding: BINDING.includes(uiState),
    isRestarting,
    hasInstance: !!instanceId,
    state: isRestarting ? 'restarting' : KNOWN.includes(uiState) ? uiState : 'unbound',
  };
}

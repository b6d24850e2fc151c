import { translate } from '~/i18n/translate';
import type { BotFacts } from './botFacts';
import { restartMessage } from './restart/restartWords';

/** Why a bot isn't at work, without what only its service understands. */
export function botDetail({ bot }: BotFacts): string {
  const { uiState, message = '' } = bot ?? {};
  if (uiState === 'restarting')
    return restartMessage(message) || translate('wx-bot.settings.status.restarting');
  if (uiState !== 'failed') return '';
  const words = message.replace(/\b(403|Forbidden|Unauthorized)\b/g, '').trim();
  return words || translate('wx-bot.settings.status.abnormal');
}

import { translate } from '~/i18n/translate';
import type { WxRestartSession } from '../wxBotApi';

/** What the service calls its steps has changed over time; the first that fits counts. */
const STEPS: [part: RegExp, name: string][] = [
  [/fail/, 'failed'],
  [/prepar/, 'preparing'],
  [/destroy/, 'destroying'],
  [/provision|create/, 'provisioning'],
  [/restor|reload|env/, 'restoring'],
  [/wait|ready/, 'waiting'],
];

/** The service's own words, but for those that speak of a login the reader knows nothing of. */
export const restartMessage = (message: string): string =>
  message.includes('登录成功回调') ? translate('wx-bot.settings.step.waiting') : message;

/** How far a restart is. */
export function restartWords({ status, step, message }: WxRestartSession): string {
  if (message) return restartMessage(message);
  const end = ['completed', 'failed'].find((one) => one === status.toLowerCase());
  const name = end ?? STEPS.find(([part]) => part.test(step.toLowerCase()))?.[1];
  return translate(name ? `wx-bot.settings.step.${name}` : 'wx-bot.settings.action.restarting');
}

const RUNNING = '云服务重启正在进行中';

/** The restart because of which the service has refused another one: it follows the first colon of the refusal. */
export const runningRestartIn = (refusal: string): string =>
  refusal.startsWith(RUNNING) ? (refusal.split(':')[1]?.trim() ?? '') : '';

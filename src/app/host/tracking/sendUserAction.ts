import type { NativeCommand } from '../HostAdapter';
import { isIosDevice } from '../userAgent';
import { tellHost } from '../zlobject';

export type ActionParams = Record<string, unknown>;

/** iOS hosts take the parameters as an object, the others as a list of pairs. */
function userActionCommand(actionid: string, params?: ActionParams): NativeCommand {
  if (!params) return { operate: 'useraction', data: { actionid } };
  const pairs = () => Object.keys(params).map((paramname) => ({ paramname, paramvalue: params[paramname] }));
  return { operate: 'useraction', data: { actionid, params: isIosDevice() ? { ...params } : pairs() } };
}

/** Reports an action. The ids of this family are counted by themselves, without parameters. */
export function track(actionId: string | number, params: ActionParams = {}): void {
  const id = String(actionId);
  tellHost('shellreq', JSON.stringify(userActionCommand(id, id.includes('9226041700') ? undefined : params)));
}

/** The actions 062 to 108 of the older series are counted in the newer one as well, which starts at 003. */
function idInNewerSeries(id: string): string | undefined {
  const number = Number(/^922607540(\d{3})$/.exec(id)?.[1]);
  return number >= 62 && number <= 108 ? `922610860${String(number - 59).padStart(3, '0')}` : undefined;
}

export function sendUserAction(actionId: string | number, params: ActionParams = {}): void {
  const id = String(actionId);
  for (const reported of [id, idInNewerSeries(id)]) {
    if (!reported) continue;
    // Parameters may hold questions, accounts and sessions: the console gets the command without them.
    console.log('writeLog', JSON.stringify(userActionCommand(reported)));
    tellHost('shellreq', JSON.stringify(userActionCommand(reported, params)));
  }
}

import { callPhone } from './callPhone';

/** Tells the phone what the reader did. iOS takes an object, other phones a list. */
export function trackReader(actionid: string, values: Record<string, string>): void {
  const params = /Mac OS X|iPad/.test(navigator.userAgent)
    ? values
    : Object.entries(values).map(([paramname, paramvalue]) => ({ paramname, paramvalue }));
  callPhone('shellreq', JSON.stringify({ operate: 'useraction', data: { actionid, params } }));
}

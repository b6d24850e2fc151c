import { getAppLanguage } from '~/i18n/appLanguage';

interface HandlerCall {
  /** The handler's name for the method. */
  method: string;
  params?: unknown;
  /** Which of the two handlers is asked. */
  secure?: boolean;
}

export interface HandlerReply {
  /** 0 when the call succeeded. */
  State: number;
  ErrorMessage?: string;
  [member: string]: unknown;
}

/** Form call of the older handler services, which know the user by cookies alone. */
export async function ajaxMethod({ method, params, secure = true }: HandlerCall): Promise<HandlerReply> {
  const body = JSON.stringify({ MethodAlias: method, Parameter: params });
  const response = await fetch(`/BuName/${secure ? 'AjaxSecureUnlockHandler' : 'AjaxHandler'}.aspx`, {
    method: 'POST',
    credentials: 'include',
    headers: {
      'Content-Type': 'application/x-www-form-urlencoded',
      terminal_type: 'pelmo',
      'zolt-language': getAppLanguage(),
    },
    body: `data=${encodeURIComponent(body)}`,
  });
  if (!response.ok) throw Object.assign(new Error(String(response.status)), { response });
  const reply = (await response.json()) as HandlerReply;
  if (reply.State !== 0) throw Object.assign(new Error(reply.ErrorMessage), { ResponseInfo: reply });
  return reply;
}

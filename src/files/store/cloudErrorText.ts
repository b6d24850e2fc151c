import { isNetworkFailure } from '~/app/net/isNetworkFailure';

export const OFFLINE_TEXT = '网络连接失败，请重试';

/** The text for any failure of the library. What the platform says is in English, and not for users. */
export function cloudErrorText(failure: unknown): string {
  if (failure instanceof TypeError || isNetworkFailure(failure)) return OFFLINE_TEXT;
  const isOurs =
    failure instanceof Error && !(failure instanceof DOMException) && !(failure instanceof SyntaxError);
  return (isOurs && failure.message) || '操作失败，请重试';
}

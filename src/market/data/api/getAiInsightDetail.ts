import { callService } from '~/app/net/callService';
import { getAppLanguage } from '~/i18n/appLanguage';

/** In which language the AI's findings come. */
export const insightLanguageHeaders = (): Record<string, string> => {
  const isEnglish = getAppLanguage() === 'en-US';
  return { 'zolt-language': isEnglish ? 'en-US' : 'zh-CN', 'x-language': isEnglish ? 'en' : 'zh' };
};

export const getAiInsightDetail = (params: { zoltCode: string; detailId: string }): Promise<unknown> =>
  callService({
    url: '/api/assets/stock-detail/qarn-kv5/ai-insight/detail',
    params,
    headers: insightLanguageHeaders(),
    read: (_data, reply) => reply,
  });

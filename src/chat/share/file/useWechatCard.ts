import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { SHARE_COVER } from '~/app/base/settings';
import { addressToShare } from '~/app/host/wechat/addressToShare';
import { isWechatBrowser } from '~/app/host/wechat/isWechatBrowser';
import { setUpWechat } from '~/app/host/wechat/setUpWechat';
import type { WechatCard, WechatSdk } from '~/app/host/wechat/wechatSdk';
import { fileShareLink } from './projectFileShare';

/** A message to a friend, and a post in Moments. */
const CARDS = ['updateAppMessageShareData', 'updateTimelineShareData'] as const;

interface SharedFile {
  shareId: string;
  contextId: string;
  name: string;
}

/** Gives the functions that took it. */
function setCard(
  sdk: WechatSdk,
  card: WechatCard,
  functions: readonly (typeof CARDS)[number][],
  fail: (error: unknown) => void,
) {
  return functions.filter((name) => {
    const set = sdk[name];
    if (set) set({ ...card, fail });
    else fail(new Error(`WeChat sharing API unavailable: ${name}`));
    return !!set;
  });
}

/** What WeChat shows when a reader sends the page of a shared file on from its own menu. */
export function useWechatCard(file: SharedFile | null): void {
  const { t } = useTranslation();
  const { shareId = '', contextId, name = '' } = file ?? {};
  useEffect(() => {
    if (!shareId || !isWechatBrowser()) return undefined;
    let isOver = false;
    let takeBack = () => undefined as void;
    const fail = (error: unknown) => {
      if (!isOver) console.error('[ShareFile] WeChat sharing setup failed', error);
    };
    setUpWechat({ jsApiList: [...CARDS] })
      .then((sdk) => {
        if (isOver) return;
        const link = fileShareLink(shareId, contextId);
        const card = { title: name, desc: t('fileShareContent'), link, imgUrl: SHARE_COVER };
        const taken = setCard(sdk, card, CARDS, fail);
        takeBack = () => {
          const title = document.title || 'Orvex Chat';
          const usual = { title, desc: t('shareTitle'), link: addressToShare(), imgUrl: SHARE_COVER };
          setCard(sdk, usual, taken, (error) =>
            console.error('[ShareFile] WeChat sharing reset failed', error),
          );
        };
      })
      .catch(fail);
    return () => {
      isOver = true;
      takeBack();
    };
  }, [shareId, contextId, name, t]);
}

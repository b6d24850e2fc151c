import { useEffect, useState } from 'react';
import { getDebugMode } from '~/app/base/debugMode';
import { recordOf, textOf } from '~/app/base/records/read';
import { getWechatSignUrl } from '~/app/host/wechat/getWechatConfig';
import { addressToShare } from '~/app/host/wechat/addressToShare';
import { isWechatBrowser } from '~/app/host/wechat/isWechatBrowser';
import { setUpWechat } from '~/app/host/wechat/setUpWechat';
import type { SharedCreative } from './loadSharedCreative';

const FUNCTIONS = {
  jsApiList: ['updateTimelineShareData', 'updateAppMessageShareData'],
  openTagList: ['wx-open-launch-weapp'],
};

/** WeChat opens no console: whoever looks for the reason sees it at once. */
function tellReason(error: unknown, signedUrl: string): void {
  const lines = [
    `微信小程序入口初始化失败：${textOf(recordOf(error).message) || '未知错误'}`,
    `请求签名 URL：${getWechatSignUrl()}`,
    `接口返回 URL：${signedUrl || '未返回'}`,
  ];
  window.alert(lines.join('\n'));
}

/**
 * In WeChat: has the page sent on under the creative's own name, and tells whether the tag may stand there that opens
 * our mini-program.
 */
export function useLaunchTag(creative: SharedCreative | undefined): boolean {
  const [allowed, setAllowed] = useState<SharedCreative>();
  useEffect(() => {
    if (!creative || !isWechatBrowser()) return undefined;
    let isOver = false;
    let signedUrl = '';
    setUpWechat(FUNCTIONS, (url) => (signedUrl = url)).then(
      (sdk) => {
        if (isOver) return;
        const card = { title: creative.title, link: addressToShare(), imgUrl: creative.coverUrl };
        sdk.updateTimelineShareData?.(card);
        sdk.updateAppMessageShareData?.({ ...card, desc: creative.description });
        setAllowed(creative);
      },
      (error: unknown) => {
        if (!isOver && getDebugMode().value) tellReason(error, signedUrl);
      },
    );
    return () => {
      isOver = true;
    };
  }, [creative]);
  return !!creative && allowed === creative;
}

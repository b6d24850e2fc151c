import { getWechatConfig } from '~/app/host/wechat/getWechatConfig';
import { showToast } from '~/ui/showToast';

declare module 'react' {
  namespace JSX {
    interface IntrinsicElements {
      /** Drawn by WeChat, which opens the mini-program when it is tapped. */
      'wx-open-launch-weapp': HTMLAttributes<HTMLElement> &
        RefAttributes<HTMLElement> & { username: string; path: string };
    }
  }
}

/**
 * WeChat draws it in a place of its own, where no style of the page reaches. Fingers get more room than the button, whose
 * edge shows on dark pages only.
 */
const TEMPLATE = `<style>.room { padding: 8px 1px; } .open { display: block; width: 100%; height: 28px; padding: 0; border: 0; border-radius: 14px; background: #14171f; box-shadow: 0 0 0 1px rgba(255, 255, 255, 0.25); color: #fff; font-size: 13px; font-weight: 500; }</style>
<div class="room"><button class="open">前往小程序</button></div>`;

function tellFailures(tag: HTMLElement) {
  const tell = () => void showToast('打开小程序失败，请稍后重试。');
  tag.addEventListener('error', tell);
  return () => tag.removeEventListener('error', tell);
}

/** WeChat's own button for opening a share in our mini-program. */
export const LaunchTag = ({ token }: { token: string }) => (
  <wx-open-launch-weapp
    ref={tellFailures}
    username={getWechatConfig().miniProgramId}
    path={`pages/route/index?shareToken=${encodeURIComponent(token)}`}
  >
    <script type="text/wxtag-template">{TEMPLATE}</script>
  </wx-open-launch-weapp>
);

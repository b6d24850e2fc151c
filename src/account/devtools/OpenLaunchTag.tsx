import { useCallback } from 'react';
import { recordOf, textOf } from '~/app/base/records/read';
import type { LogEvent } from './useEventLog';

declare module 'react' {
  namespace JSX {
    interface IntrinsicElements {
      /** Drawn by WeChat, which opens the phone app when it is tapped. */
      'wx-open-launch-app': HTMLAttributes<HTMLElement> &
        RefAttributes<HTMLElement> & { appid: string; extinfo: string };
    }
  }
}

/** WeChat draws it in a place of its own, where no style of the page reaches. */
const TEMPLATE = `<style>button { width: 100%; height: 44px; border: 0; border-radius: 22px; background: #07c160; color: #fff; font-size: 16px; }</style>
<button>3、唤起 Orvex App</button>`;

function describeError(detail: unknown): string {
  const { errMsg, appId, extInfo } = recordOf(detail);
  return [
    `开放标签失败：${textOf(errMsg) || '未知错误'}`,
    textOf(appId) && `appId=${textOf(appId)}`,
    textOf(extInfo) && `extInfo=${textOf(extInfo)}`,
  ]
    .filter(Boolean)
    .join('；');
}

interface OpenLaunchTagProps {
  appId: string;
  extinfo: string;
  /** Hears what becomes of it; the same function each time. */
  onEvent: LogEvent;
}

/** WeChat's own button for opening the phone app. */
export function OpenLaunchTag({ appId, extinfo, onEvent }: OpenLaunchTagProps) {
  const listen = useCallback(
    (tag: HTMLElement) => {
      const listeners: Record<string, (event: Event) => void> = {
        ready: () => onEvent('开放标签已就绪，可点击测试唤起。'),
        launch: () => onEvent('已触发开放标签唤起请求。'),
        error: (event) => {
          const { detail } = event as CustomEvent<unknown>;
          onEvent(describeError(detail), detail);
        },
      };
      for (const name of Object.keys(listeners)) tag.addEventListener(name, listeners[name]);
      return () => {
        for (const name of Object.keys(listeners)) tag.removeEventListener(name, listeners[name]);
      };
    },
    [onEvent],
  );
  return (
    <wx-open-launch-app ref={listen} appid={appId} extinfo={extinfo}>
      <script type="text/wxtag-template">{TEMPLATE}</script>
    </wx-open-launch-app>
  );
}

/*
 * Configures WeChat's script on demand and reports the outcome twice: as a short state for the
 * page and as lines in the log. Errors of open tags arrive separately, as events on the document,
 * for as long as the hook is mounted.
 */
import { useEffect, useState } from 'react';
import { startDebugConsole } from '~/app/base/debugConsole';
import { getDebugMode } from '~/app/base/debugMode';
import { recordOf, textOf } from '~/app/base/records/read';
import { loadWechatSdk, type WechatSetup } from '~/app/host/wechat/wechatSdk';
import type { LogEvent } from './useEventLog';

export const wechatErrorText = (error: unknown): string => textOf(recordOf(error).message) || '未知错误';

/** A console of the page's own, unless the debug mode has brought one. */
function useDebugConsole(log: LogEvent): void {
  useEffect(() => {
    if (getDebugMode().value) return undefined;
    const started = startDebugConsole().catch((error: unknown) => {
      log(`vConsole加载失败：${wechatErrorText(error)}`);
      // A failed load still yields a function, so the cleanup can call it all the same.
      return () => undefined;
    });
    // Waits for the load, so a console that arrives after unmounting is ended too.
    return () => void started.then((end) => end());
  }, [log]);
}

/** Sets WeChat's script up, and notes all that it says. */
export function useWechatTest(log: LogEvent) {
  const [state, setState] = useState<{ text: string; isReady?: boolean }>({ text: '未初始化' });
  useDebugConsole(log);
  useEffect(() => {
    const tell = (event: Event) => {
      const { detail } = event as CustomEvent<unknown>;
      log(`开放标签不可用：${textOf(recordOf(detail).errMsg) || '未知原因'}`, detail);
    };
    document.addEventListener('WeixinOpenTagsError', tell);
    return () => document.removeEventListener('WeixinOpenTagsError', tell);
  }, [log]);

  const configure = async (setup: WechatSetup) => {
    // Replaces the whole state, which also drops isReady from an earlier run.
    setState({ text: '正在加载微信 JS-SDK…' });
    log('———— 开始配置微信 JS-SDK ————');
    try {
      const sdk = await loadWechatSdk();
      sdk.ready(() => {
        setState({ text: '微信 JS-SDK 配置成功', isReady: true });
        log('wx.ready：微信 JS-SDK 配置成功。');
      });
      sdk.error((error) => {
        setState({ text: '微信 JS-SDK 配置失败' });
        log(`wx.error：${error.errMsg || '未知错误'}`, error);
      });
      // Comes after both handlers are registered, so that either outcome is noticed.
      sdk.config(setup);
    } catch (error) {
      setState({ text: '微信 JS-SDK 加载失败' });
      log(textOf(recordOf(error).message) || '微信 JS-SDK 初始化失败。', error);
    }
  };
  return { ...state, configure };
}

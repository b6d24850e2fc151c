/** Whether the page runs in WeChat's own browser, which opens no other applications. */
export const isWechatBrowser = (userAgent = navigator.userAgent): boolean =>
  /MicroMessenger/i.test(userAgent);

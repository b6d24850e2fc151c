const userAgent = navigator.userAgent;

export const userAgentFlags = {
  /** Desktop Safari counts too: an iPad may call itself one. */
  ios: userAgent.includes('Mac OS X'),
  iPad: userAgent.includes('iPad'),
  android: /Android|Linux/.test(userAgent),
};

/** Stricter than `userAgentFlags.ios`: an iPad that calls itself a Mac is told by its touch points. */
export function isIosDevice(): boolean {
  const agent = navigator.userAgent;
  if (/Android/i.test(agent)) return false;
  return (
    /iPad|iPhone|iPod/.test(agent) || (navigator.platform === 'MacIntel' && navigator.maxTouchPoints > 1)
  );
}

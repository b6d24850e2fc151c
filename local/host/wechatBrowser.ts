/** WeChat's own browser: no host and no session, only a name. */
const userAgent = `${navigator.userAgent} MicroMessenger/8.0.50`;
Object.defineProperty(navigator, 'userAgent', { get: () => userAgent });
export {};

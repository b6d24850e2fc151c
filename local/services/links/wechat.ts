import { buildScript } from '../../host/buildScript';
import { signPage } from '../../host/signPage';
import { Reply, type Service } from '../../service';

/** What WeChat's browser is given from outside: its script, and signatures for pages that want to use it. */
export const service: Service = {
  routes: {
    'GET /wechat/js-sdk.js': async () =>
      new Reply(200, await buildScript('wechatSdk'), { 'content-type': 'text/javascript; charset=utf-8' }),
    'POST /wechat/signature': ({ query }) => {
      const url = query.get('requrl');
      if (!url) return { status: 1, message: 'requrl is missing' };
      const [timestamp, nonceStr] = [String(Math.floor(Date.now() / 1000)), crypto.randomUUID()];
      const signature = signPage(url, timestamp, nonceStr);
      return { status: 0, data: { appId: 'local-wechat', timestamp, nonceStr, signature, url } };
    },
  },
};

/*
 * Serves a container page for each advertiser's page and, under a second path, that page itself.
 * The container's body is only the script that buildScript gives for splashContainer. The
 * advertisers' pages are put together once, at load, and differ in what a container has to cope
 * with: in one an inner box scrolls and not the document, one has fields and a dialog, and one
 * writes the heading in view into its address without adding to the history.
 */
import { buildScript } from '../../host/buildScript';
import { Reply, type Service } from '../../service';

/**
 * The body goes in as it stands, so callers pass finished markup.
 */
const html = (body: string) =>
  new Reply(
    200,
    `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1"><title></title>${body}`,
    { 'content-type': 'text/html; charset=utf-8' },
  );

/**
 * The numbers begin at 1 and show how far down a page one has come.
 */
const paragraphs = (count: number) =>
  Array.from(
    { length: count },
    (_, index) => `<p>${index + 1}. 本季新品已经到店，欢迎预约品鉴；数量有限，先到先得。</p>`,
  ).join('');

/** Their first lines begin below the phone's bar, which lies over them. */
const style = (rules = '') =>
  `<style>body{margin:0;padding:56px 16px 16px;font:17px/1.7 sans-serif}button,input{height:44px;font:inherit}${rules}</style>`;

/** Pages of advertisers. */
const pages: Record<string, string> = {
  article: style() + paragraphs(60),
  box: `${style('body{padding:0}main{box-sizing:border-box;height:100vh;padding:56px 16px 16px;overflow-y:auto}')}<main>${paragraphs(60)}</main>`,
  form: `${style()}${paragraphs(8)}<input placeholder="手机号"> <button>预约</button>
    <dialog>活动说明 <form method="dialog"><button>知道了</button></form></dialog>${paragraphs(40)}`,
  /** Each part that one comes to has an address of its own. */
  steps: `${style()}${[1, 2, 3].map((step) => `<h2 id="step-${step}">第 ${step} 步</h2>${paragraphs(20)}`).join('')}
    <script>
      const seen = new IntersectionObserver((entries) => {
        for (const { isIntersecting, target } of entries) if (isIntersecting) history.replaceState(null, '', '#' + target.id);
      });
      for (const heading of document.querySelectorAll('h2')) seen.observe(heading);
    </script>`,
};

/**
 * The container route answers an unknown name with a 404 that lists the names there are; the route
 * for the pages themselves falls back to an empty body.
 */
export const service: Service = {
  routes: {
    'GET /local/splash/:page': async ({ params }) =>
      params.page in pages
        ? html(`<body><script>${await buildScript('splashContainer')}</script>`)
        : new Reply(404, { message: `The pages are ${Object.keys(pages).join(', ')}.` }),
    'GET /local/splash/pages/:page': ({ params }) => html(pages[params.page] ?? ''),
  },
};

import { Reply } from './service';

/** A page that belongs to somebody else, far from the application. */
export const outsidePage = (title: string, body: string) =>
  new Reply(
    200,
    `<!doctype html><html lang="zh-CN"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>${title}</title>
<style>body{font:16px/1.6 sans-serif;max-width:420px;margin:20vh auto 0;padding:0 24px;text-align:center}
button{font:inherit;min-height:44px;min-width:120px;margin:8px}</style></head><body>${body}</body></html>`,
    { 'content-type': 'text/html; charset=utf-8' },
  );

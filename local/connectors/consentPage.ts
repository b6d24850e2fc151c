import { Reply } from '../service';
import type { Consent } from './ConnectorBook';

const page = (body: string) =>
  new Reply(
    200,
    `<!doctype html><html lang="zh-CN"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>授权</title>
<style>body{font:16px/1.6 sans-serif;max-width:420px;margin:20vh auto 0;padding:0 24px;text-align:center}
button{font:inherit;min-height:44px;min-width:120px;margin:8px}</style></head><body>${body}</body></html>`,
    { 'content-type': 'text/html; charset=utf-8' },
  );

/** A provider's own page, far from the application. */
export const consentPage = ({ entry, asksFor }: Consent) =>
  page(`<h1>${entry.nameCn}</h1>
<p>${asksFor === 'registration' ? '为 Orvex 创建一个应用？' : '允许 Orvex 读取你的内容？'}</p>
<form method="post"><button name="answer" value="yes">同意</button><button name="answer" value="no">拒绝</button></form>`);

export const donePage = (words: string) => page(`<p>${words}</p>`);

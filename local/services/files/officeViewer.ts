import { Reply, type Call, type Service } from '../../service';

let hangs = false;

const escape = (text: string) => text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** The viewer is a stranger to the page: it fetches the file by its address, without anybody's session. */
async function showFile({ query, headers, signal }: Call) {
  if (hangs) await new Promise((resolve) => signal.addEventListener('abort', resolve));
  const { pathname, search } = new URL(query.get('src') ?? '', 'http://nowhere');
  const file = await fetch(`http://${headers.host}${pathname}${search}`, { signal });
  const name = decodeURIComponent(pathname.split('/').pop() ?? '');
  const size = (await file.arrayBuffer()).byteLength;
  const text = file.ok ? `${name} (${size} B)` : 'This document can’t be opened.';
  const page = `<!DOCTYPE html><meta charset="utf-8"><title>Office</title><style>body{font:16px/1.6 system-ui;text-align:center;padding:48px 16px}</style><h1>Office</h1><p>${escape(text)}</p>`;
  return new Reply(200, page, { 'content-type': 'text/html; charset=utf-8' });
}

/** The online viewer of office files. */
export const service: Service = {
  routes: {
    'GET /op/embed.aspx': showFile,
    /** {"hang": true}: it doesn't answer. */
    'POST /local/office': ({ body }) => {
      hangs = Object(body).hang === true;
      return { hangs };
    },
  },
  reset() {
    hangs = false;
  },
};

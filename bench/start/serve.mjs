// HTTP/2 + gzip front for the measurements, on loopback only.
// node serve.mjs PORT DIR|http://127.0.0.1:PORT ...   (pairs; DIR is served as a single-page application)
import { createSecureServer } from 'node:http2';
import http from 'node:http';
import { readFileSync, existsSync, statSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { extname, join, normalize } from 'node:path';

const here = '.cache/bench';
const tls = {
  key: readFileSync(join(here, 'tls/key.pem')),
  cert: readFileSync(join(here, 'tls/cert.pem')),
  allowHTTP1: true,
};
const mime = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.mjs': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
  '.ttf': 'font/ttf',
  '.ico': 'image/x-icon',
  '.wasm': 'application/wasm',
};
const hop = new Set([
  'connection',
  'keep-alive',
  'transfer-encoding',
  'upgrade',
  'content-length',
  'content-encoding',
  'proxy-connection',
  'date',
]);
const squeezable = /text\/|javascript|json|xml|wasm|font\/ttf|x-component/;

const pack = (status, headers, body) => {
  if (squeezable.test(headers['content-type'] ?? '') && body.length > 1000) {
    body = gzipSync(body, { level: 6 });
    headers['content-encoding'] = 'gzip';
    headers.vary = 'accept-encoding';
  }
  headers['content-length'] = body.length;
  return { status, headers, body };
};

function fromDir(dir) {
  const kept = new Map();
  return (req, res) => {
    const path = normalize(decodeURIComponent(req.url.split('?')[0]));
    let file = join(dir, path);
    if (!existsSync(file) || statSync(file).isDirectory()) {
      if (extname(path)) return void res.writeHead(404).end();
      file = join(dir, 'index.html');
    }
    if (!kept.has(file)) {
      const type = mime[extname(file)] ?? 'application/octet-stream';
      const cache = file.endsWith('.html') ? 'no-cache' : 'public, max-age=31536000, immutable';
      kept.set(file, pack(200, { 'content-type': type, 'cache-control': cache }, readFileSync(file)));
    }
    const { status, headers, body } = kept.get(file);
    res.writeHead(status, headers);
    res.end(body);
  };
}

function fromServer(upstream) {
  const kept = new Map();
  const agent = new http.Agent({ keepAlive: true });
  return (req, res) => {
    if (req.method === 'GET' && kept.has(req.url)) {
      const { status, headers, body } = kept.get(req.url);
      res.writeHead(status, headers);
      return void res.end(body);
    }
    const headers = { 'accept-encoding': 'identity', host: req.headers[':authority'] ?? req.headers.host };
    for (const [name, value] of Object.entries(req.headers)) {
      if (!name.startsWith(':') && !hop.has(name) && name !== 'accept-encoding' && name !== 'host')
        headers[name] = value;
    }
    headers['x-forwarded-proto'] = 'https';
    const up = http.request(new URL(req.url, upstream), { method: req.method, headers, agent }, (answer) => {
      const out = {};
      for (const [name, value] of Object.entries(answer.headers)) if (!hop.has(name)) out[name] = value;
      if (/event-stream/.test(out['content-type'] ?? '')) {
        res.writeHead(answer.statusCode, out);
        return void answer.pipe(res);
      }
      const parts = [];
      answer.on('data', (part) => parts.push(part));
      answer.on('end', () => {
        const packed = pack(answer.statusCode, out, Buffer.concat(parts));
        if (packed.status === 204 || packed.status === 304) delete packed.headers['content-length'];
        if (req.method === 'GET' && packed.status === 200 && /immutable/.test(out['cache-control'] ?? ''))
          kept.set(req.url, packed);
        res.writeHead(packed.status, packed.headers);
        res.end(packed.body);
      });
    });
    up.on('error', () => {
      if (!res.headersSent) res.writeHead(502);
      res.end();
    });
    req.pipe(up);
  };
}

const args = process.argv.slice(2);
for (let i = 0; i < args.length; i += 2) {
  const answer = args[i + 1].startsWith('http') ? fromServer(args[i + 1]) : fromDir(args[i + 1]);
  createSecureServer(tls, answer).listen(Number(args[i]), '127.0.0.1', () =>
    console.log(`https://127.0.0.1:${args[i]} <- ${args[i + 1]}`),
  );
}

/*
 * Serves a build folder over HTTP. A request path is turned into a file inside the folder, read,
 * passed through the page's adapter if it has one, and compressed when both the type and the
 * client allow it. Compressed files are kept in memory by path and modification time, while
 * adapted pages are made anew for each request.
 */
import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, resolve, sep } from 'node:path';
import { gzipSync } from 'node:zlib';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.txt': 'text/plain; charset=utf-8',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.pdf': 'application/pdf',
};
/**
 * Only "text" is bound to the start; the others match anywhere, as in "image/svg+xml".
 */
const squeezable = /^text|json|svg|wasm/;

type Adapt = (html: string, query: URLSearchParams) => Promise<string>;

/** Serves the files of a build folder; `pages` names those that change on their way out. */
export function builtFiles(dist: string, pages: Record<string, Adapt | undefined>) {
  const folder = resolve(dist);
  const squeezed = new Map<string, { changed: number; bytes: Buffer }>();

  /** Hashed files are squeezed once; the build may replace them while the server runs. */
  function squeeze(file: string, changed: number, bytes: Buffer): Buffer {
    const kept = squeezed.get(file);
    // A rebuilt file has another modification time, so its old bytes are replaced rather than
    // served.
    if (kept?.changed === changed) return kept.bytes;
    const result = gzipSync(bytes);
    squeezed.set(file, { changed, bytes: result });
    return result;
  }

  return async (
    request: IncomingMessage,
    response: ServerResponse,
    path: string,
    query: URLSearchParams,
  ): Promise<void> => {
    const wanted = path === '/' ? '/index.html' : path;
    const adapt = pages[wanted];
    const file = join(folder, wanted);
    // join has already resolved any "..", so a path that climbs out no longer begins with the
    // folder. The separator keeps a sibling such as "dist-old" from passing for "dist". A failed
    // stat counts as not found.
    const info = file.startsWith(folder + sep) && (await stat(file).catch(() => undefined));
    if (!info || !info.isFile()) {
      const hint = adapt ? `There is no built application in ${folder}: npm run build.` : '';
      response.writeHead(404, { 'content-type': types['.txt'] }).end(hint);
      return;
    }
    const type = types[extname(file)] ?? 'application/octet-stream';
    // A name like "main.0a1b2c3d.js" changes with its content and may be kept for a year; other
    // files are asked for again.
    const headers: Record<string, string> = {
      'content-type': type,
      'cache-control': /\.[0-9a-f]{8,}\./.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache',
    };
    let bytes: Buffer = await readFile(file);
    if (adapt) bytes = Buffer.from(await adapt(bytes.toString(), query));
    if (squeezable.test(type) && /\bgzip\b/.test(String(request.headers['accept-encoding']))) {
      headers['content-encoding'] = 'gzip';
      // An adapted page depends on its query, so keeping it by file would give one query's page to
      // another.
      bytes = adapt ? gzipSync(bytes) : squeeze(file, info.mtimeMs, bytes);
    }
    // The length is that of the bytes after compression. HEAD gets the same headers without the
    // body.
    response.writeHead(200, { ...headers, 'content-length': bytes.length });
    response.end(request.method === 'HEAD' ? undefined : bytes);
  };
}

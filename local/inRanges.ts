import { Reply, type Call } from './service';

/** A file that can be read in parts: players jump only where the server lets them. */
export function inRanges({ headers }: Call, bytes: Buffer, type: string): Reply {
  const common = { 'accept-ranges': 'bytes', 'content-type': type };
  const [range, first, last] = /^bytes=(\d*)-(\d*)$/.exec(headers.range ?? '') ?? [];
  if (!range || (!first && !last)) return new Reply(200, bytes, common);
  const start = first ? Number(first) : Math.max(0, bytes.length - Number(last));
  const end = first && last ? Math.min(Number(last), bytes.length - 1) : bytes.length - 1;
  if (start > end) return new Reply(416, undefined, { 'content-range': `bytes */${bytes.length}` });
  const part = bytes.subarray(start, end + 1);
  return new Reply(206, part, { ...common, 'content-range': `bytes ${start}-${end}/${bytes.length}` });
}

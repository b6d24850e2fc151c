import { messageOf } from './a2aErrors';

function parseBlock(block: string): { value: unknown } | undefined {
  // Comments and blocks that begin with another field carry no event.
  if (!block.startsWith('data:')) return undefined;
  try {
    return { value: JSON.parse(block.slice(5).trim()) };
  } catch (error) {
    console.warn(`[A2AClient] skip malformed SSE event: ${block.slice(0, 120)}`, messageOf(error));
    return undefined;
  }
}

/**
 * Turns the text of an event stream, cut anywhere, into the values of its data lines. A block ends with a blank line;
 * streams with CR LF are cut at every line end instead. The unfinished block waits in pieces, and only the new text is
 * searched: a tree of some hundred kilobytes arrives in hundreds of chunks.
 */
export function eventReader() {
  let held: string[] = [];
  // The last character is searched again, since a separator may be cut in two.
  let last = '';
  const hold = (text: string) => {
    if (text.length > 1) held.push(text.slice(0, -1));
    last = text.slice(-1);
  };
  return (chunk: string): unknown[] => {
    const text = last + chunk;
    const pieces = text.split(text.includes('\n\n') ? '\n\n' : '\r\n');
    const rest = pieces.pop() ?? '';
    if (pieces.length > 0) {
      pieces[0] = held.join('') + pieces[0];
      held = [];
    }
    hold(rest);
    return pieces.flatMap((block) => parseBlock(block) ?? []).map(({ value }) => value);
  };
}

/*
 * Takes the text that the module has gathered, logs it as numbered pieces under one report id, and
 * gives its memory back. The text is read before the memory is freed, and freeing happens whether
 * or not logging succeeds. A failure ends as a warning and doesn't reach the caller.
 */
import { errorText } from '../../drumo/errorText';
import type { Logger } from '../../drumo/logging/createLogger';
import { utf8Length } from '../../drumo/logging/prepareLogRecord';
import { diagnosticTextChunkBytes } from '../../drumo/logging/uploadLimits';
import type { CompiledModule } from '../../drumo/wasm/CompiledModule';

const category = 'diagnostic.hqformat-wasm-report';

/** Moves what the formatting module noted into the log, in pieces that an upload doesn't cut. */
export function drainDebugLogs(module: CompiledModule, log: Logger, context: Record<string, unknown>): void {
  // Stays 0 when the first call throws, and then there is nothing to free.
  let pointer = 0;
  try {
    pointer = module.ccall('drainDebugLogs', 'number', [], []);
    const text = module.UTF8ToString(pointer);
    const droppedCount = module.ccall('getDebugLogsDroppedCount', 'number', [], []);
    if (text) report(text, droppedCount, log, context);
    // Stands apart from the report, since lines can have been dropped while the text is empty.
    if (droppedCount > 0) log.warn('wasm debug report dropped logs', { category, droppedCount, ...context });
  } catch (error) {
    log.warn('wasm debug log drain failed', { errorMessage: errorText(error) });
  } finally {
    if (pointer !== 0) module._free(pointer);
  }
}

function report(text: string, droppedCount: number, log: Logger, context: Record<string, unknown>): void {
  const name = String(context.functionName ?? context.callType ?? 'wasmDebugReport');
  const reportId = `wasm-debug-${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 10)}`;
  // Empty lines don't count: "a\n\nb\n" has 2.
  const lineCount = text.split('\n').filter(Boolean).length;
  const textBytes = utf8Length(text);
  const chunks = cutText(text, diagnosticTextChunkBytes());
  // The context is spread last, so its entries win over those of the same name here.
  chunks.forEach((logText, chunkIndex) =>
    log.debug('wasm debug report', {
      category,
      eventType: `${name}:${reportId}:chunk:${chunkIndex}`,
      wasmEventType: name,
      reportId,
      chunkIndex,
      chunkCount: chunks.length,
      chunkTextBytes: utf8Length(logText),
      lineCount,
      textBytes,
      droppedCount,
      logText,
      ...context,
    }),
  );
}

/** Pieces of at most `most` bytes of UTF-8, cut between characters. */
function cutText(text: string, most: number): string[] {
  const pieces: string[] = [];
  let piece = '';
  let bytes = 0;
  // Iterating a string goes by code points, so a surrogate pair is never split between two pieces.
  for (const character of text) {
    const size = utf8Length(character);
    // At a limit of 3840, a piece of 3838 bytes can't take a character of three: it is closed, and
    // the character opens the next.
    if (bytes + size > most) {
      pieces.push(piece);
      piece = '';
      bytes = 0;
    }
    piece += character;
    bytes += size;
  }
  return [...pieces, piece];
}

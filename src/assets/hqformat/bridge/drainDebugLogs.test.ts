/*
 * Checks how noted text is cut into log records, against a module made of three plain functions.
 * `drain` runs one drain and checks that the text's memory was given back, so both tests cover
 * that too. It hands back the logger and the data of its debug records.
 */
import { expect, it, vi } from 'vitest';
import type { Logger } from '../../drumo/logging/createLogger';
import type { CompiledModule } from '../../drumo/wasm/CompiledModule';
import { drainDebugLogs } from './drainDebugLogs';

/** A module that has noted this text and dropped so many lines. */
function drain(text: string, dropped = 0) {
  const log = { debug: vi.fn(), warn: vi.fn() };
  const free = vi.fn();
  const module: Partial<CompiledModule> = {
    // 8 serves as the address of the text; the only other call asks for the dropped count.
    ccall: (name) => (name === 'drainDebugLogs' ? 8 : dropped),
    UTF8ToString: () => text,
    _free: free,
  };
  drainDebugLogs(module as CompiledModule, log as Partial<Logger> as Logger, { callType: 'format' });
  expect(free).toHaveBeenCalledWith(8);
  return { log, pieces: log.debug.mock.calls.map(([, data]) => data) };
}

it.each([
  ['a'.repeat(9000), [3840, 3840, 1320]],
  // Three bytes each: the next would be the 3841st.
  [`a${'价'.repeat(1280)}`, [3838, 3]],
  ['one line', [8]],
])('cuts a report between characters', (text, sizes) => {
  // With a limit of 3840, "a" and 1279 characters of three bytes make 3838, so the last character
  // gets a piece of its own.
  const { pieces } = drain(text);
  expect(pieces.map(({ chunkTextBytes }) => chunkTextBytes)).toEqual(sizes);
  expect(pieces.map(({ logText }) => logText).join('')).toBe(text);
  expect(new Set(pieces.map(({ reportId }) => reportId)).size).toBe(1);
  expect(pieces[0].eventType).toBe(`format:${pieces[0].reportId}:chunk:0`);
});

it('tells how much was dropped', () => {
  const { log, pieces } = drain('', 4);
  expect(pieces).toEqual([]);
  expect(log.warn).toHaveBeenCalledWith(
    'wasm debug report dropped logs',
    expect.objectContaining({ droppedCount: 4 }),
  );
});

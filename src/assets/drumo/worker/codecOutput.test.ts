/*
 * Checks which lines of the codec's output reach the log, and in what form. The log settings
 * outlive a single test, so they are reset after each one along with the console mock.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { applyLogConfig } from '../logging/applyLogConfig';
import { codecOutput } from './codecOutput';

const written = vi.fn<(line: string) => void>();

beforeEach(() => void vi.spyOn(console, 'log').mockImplementation(written.mockReset()));
afterEach(() => {
  applyLogConfig({ level: null, diagnostic: false, detailData: 0 });
  vi.restoreAllMocks();
});

/**
 * Cuts everything up to and including the first "[DEBUG] ", so that the expectations don't depend
 * on what the logger puts in front.
 */
const lines = () => written.mock.calls.map(([line]) => line.replace(/^.*?\[DEBUG\] /, ''));

it('notes what the codec complains of, and its pushes only where details are wanted', () => {
  applyLogConfig({ level: 'debug' });
  codecOutput.print('quiet');
  codecOutput.printErr('no', 'memory');
  applyLogConfig({ diagnostic: true, detailData: 1 });
  codecOutput.print('plain');
  codecOutput.print('12:01 (kPush) sub_id:12 grp_id:3  inner_sub_id:4 data_size:2048 ok');
  expect(lines()).toEqual([
    'wasm stderr message=no memory',
    'wasm stdout data detail stdout=plain',
    'wasm stdout data detail stdout=12:01 (kPush) sub_id:12 grp_id:3  inner_sub_id:4 data_size:2048 ok' +
      ' eventType=kPush subId=12 groupId=3 innerSubId=4 dataBytes=2048',
  ]);
});

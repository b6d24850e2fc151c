// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { watchProject, type WorkConnectionState } from './watchProject';

class Line {
  static readonly CONNECTING = 0;
  static readonly OPEN = 1;
  static all: Line[] = [];
  readyState = 0;
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: { data: string }) => void;
  constructor() {
    Line.all.push(this);
  }
  open() {
    this.readyState = 1;
    this.onopen?.();
  }
  close() {
    if (this.readyState === 3) return;
    this.readyState = 3;
    this.onclose?.();
  }
  tell = (frame: object) => this.onmessage?.({ data: JSON.stringify(frame) });
}
const last = () => Line.all.at(-1)!;

const onState = vi.fn<(state: WorkConnectionState) => void>();
const onChange = vi.fn();
let stop: () => void;

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('WebSocket', Line);
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => new Response('{}')),
  );
  Line.all = [];
  onState.mockReset();
  onChange.mockReset();
  stop = watchProject('p', { onState, onChange });
});
afterEach(() => {
  stop();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('tries again at growing distances, gives up, and begins anew once a line has stood', () => {
  const waits: number[] = [];
  const breakOff = () => {
    last().close();
    const [before, count] = [Date.now(), Line.all.length];
    while (Line.all.length === count && Date.now() - before < 60_000) vi.advanceTimersByTime(500);
    return Line.all.length > count ? (Date.now() - before) / 1000 : 0;
  };
  for (let round = 0; round < 10; round += 1) waits.push(breakOff());
  expect(waits).toEqual([2, 4, 8, 16, 30, 30, 30, 30, 30, 30]);
  last().open();
  expect(breakOff()).toBe(2);
  for (let round = 0; round < 9; round += 1) breakOff();
  expect(breakOff()).toBe(0);
  expect(onState).toHaveBeenLastCalledWith('offline');
  window.dispatchEvent(new Event('online'));
  expect(onState).toHaveBeenLastCalledWith('reconnecting');
});

it('tells of many changes once', () => {
  last().open();
  vi.advanceTimersByTime(300);
  onChange.mockReset();
  for (let count = 0; count < 10; count += 1) {
    last().tell({ type: 'chat:updated' });
    vi.advanceTimersByTime(10);
  }
  vi.advanceTimersByTime(199);
  expect(onChange).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(onChange).toHaveBeenCalledTimes(1);
});

it('asks again for what could not be loaded', async () => {
  onChange.mockResolvedValueOnce(false).mockResolvedValueOnce(false);
  last().open();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(onChange).toHaveBeenCalledTimes(3);
  onChange.mockResolvedValue(false);
  last().tell({ type: 'chat:new' });
  await vi.advanceTimersByTimeAsync(50_000);
  expect(onChange).toHaveBeenCalledTimes(9);
});

it('connects at once when the page is online again, even while a dead line takes its time to close', () => {
  last().open();
  last().close = () => undefined;
  window.dispatchEvent(new Event('offline'));
  expect(onState).toHaveBeenLastCalledWith('offline');
  window.dispatchEvent(new Event('online'));
  expect(Line.all).toHaveLength(2);
});

it('waits for a new session when the service refuses the old one', () => {
  last().open();
  last().tell({ type: 'error', payload: { code: 'upstream_auth_rejected' } });
  window.dispatchEvent(new Event('offline'));
  window.dispatchEvent(new Event('online'));
  vi.advanceTimersByTime(60_000);
  expect(onState).toHaveBeenLastCalledWith('auth-error');
  expect(Line.all).toHaveLength(1);
  window.dispatchEvent(new Event('orvex:session-refreshed'));
  expect(Line.all).toHaveLength(2);
});

it('replaces a line that looks open and has been silent, without calling it broken', () => {
  last().open();
  vi.advanceTimersByTime(50_000);
  last().tell({ type: 'chat:updated' });
  vi.advanceTimersByTime(50_000);
  expect(Line.all).toHaveLength(1);
  onState.mockReset();
  onChange.mockReset();
  vi.advanceTimersByTime(10_000);
  expect(Line.all.map(({ readyState }) => readyState)).toEqual([3, 0]);
  last().open();
  vi.advanceTimersByTime(300);
  expect(onState.mock.calls).toEqual([['connected']]);
  expect(onChange).toHaveBeenCalledOnce();
});

it('tries again when the reader comes back after it has given up', () => {
  for (let round = 0; round < 11; round += 1) {
    last().close();
    vi.advanceTimersByTime(30_000);
  }
  expect(onState).toHaveBeenLastCalledWith('offline');
  const { length } = Line.all;
  vi.advanceTimersByTime(3_600_000);
  expect(Line.all).toHaveLength(length);
  window.dispatchEvent(new Event('focus'));
  vi.advanceTimersByTime(100);
  expect(Line.all).toHaveLength(length + 1);
});

// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createAvatarPicker } from './createAvatarPicker';

const others = vi.fn();
const picked = vi.fn();
const isBusy = vi.fn();
let user: string;
let picker: ReturnType<typeof createAvatarPicker>;
let detach: () => void;

beforeEach(() => {
  vi.clearAllMocks();
  user = 'ann';
  window.zlobject = {
    shellreq: () => JSON.stringify({ loginname: user }),
    showFilterPicturesPicker: vi.fn(),
  };
  window.uploadFiles = others;
  picker = createAvatarPicker(isBusy);
  detach = picker.attach(picked);
});
afterEach(() => detach());

const report = (fileStatus: number, localPath?: string) =>
  window.uploadFiles?.(JSON.stringify([{ fileStatus, localPath }]));

it('waits for the picture itself, and leaves all other reports to whoever had them before', () => {
  report(1, '/of-the-chat.pdf');
  expect(picker.open('image')).toBe(true);
  report(0);
  expect([picked.mock.calls, isBusy.mock.lastCall]).toEqual([[], [true]]);
  report(1, '/me.jpg');
  report(1, '/of-the-chat.png');
  expect(picked.mock.calls).toEqual([['/me.jpg']]);
  expect(isBusy).toHaveBeenLastCalledWith(false);
  expect(others).toHaveBeenCalledTimes(2);
});

it('goes from under a picker that is open above it', () => {
  picker.open('image');
  const ofPhone = window.uploadFiles;
  detach();
  expect(window.uploadFiles).toBe(ofPhone);
  // The phone's own handler gives way to the one before it, which has gone.
  report(1, '/me.jpg');
  report(1, '/of-the-chat.pdf');
  expect(picked).not.toHaveBeenCalled();
  expect(others).toHaveBeenCalledTimes(2);
});

it('hands no picture to the next user', () => {
  picker.open('image');
  user = 'bob';
  report(1, '/ann.jpg');
  expect(picked).not.toHaveBeenCalled();
});

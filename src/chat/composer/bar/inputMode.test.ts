// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { initialMode, type InputMode, rememberMode, settledMode } from './inputMode';

it.each<{ name: string; canHear: boolean; chosen?: InputMode; first: InputMode }>([
  { name: 'speech, nothing chosen', canHear: true, first: 'voice' },
  { name: 'no speech, nothing chosen', canHear: false, first: 'text' },
  { name: 'speech, text chosen', canHear: true, chosen: 'text', first: 'text' },
  { name: 'no speech, voice chosen', canHear: false, chosen: 'voice', first: 'voice' },
])('opens with $first for: $name', ({ canHear, chosen, first }) => {
  localStorage.clear();
  if (chosen) rememberMode(chosen, true);
  // rememberMode has written the window value as well, which is read before localStorage. Deleting
  // it leaves only the stored choice, as after a reload.
  delete window.__orvexMobileShellChatInputModeRuntime__;
  window.zlobject = canHear ? { startSpeechRecognition: vi.fn() } : {};
  expect([initialMode(), settledMode('voice')]).toEqual([first, first]);

  // Another bar of the page has changed over since.
  rememberMode('text', false);
  // Holds for the last row, too, where localStorage still has 'voice': the unchosen mode went to
  // the window value alone, and that one wins.
  expect(settledMode('voice')).toBe('text');
});

import { recordOf } from '~/app/base/records/read';
import { readHostData, saveHostData } from '~/app/host/hostData';
import { userKey } from '~/app/net/userKey';
import { meetingChatIdentity } from './meetingChatIdentity';

const KEY = userKey('orvex:meeting-prompt-context:v1');
const VALID_MS = 30 * 60_000;

function readLocal(): string {
  try {
    return localStorage.getItem(KEY) ?? '';
  } catch {
    return '';
  }
}

function readContext(text: string) {
  try {
    const { identity, token, prefix, at } = recordOf(JSON.parse(text));
    return { identity, token, prefix: String(prefix ?? ''), at: Number(at) };
  } catch {
    return null;
  }
}

/**
 * Publishes what a meeting screen shows, for questions that are asked from another page. The host keeps it, too: that
 * page may be in a web view of its own. Returns the way to withdraw it; what was published later stays.
 */
export function setMeetingPromptContext(prefix: string): () => void {
  const identity = meetingChatIdentity();
  if (!identity) return () => undefined;
  const at = Date.now();
  const token = `${at}:${Math.random()}`;
  const value = JSON.stringify({ identity, token, prefix, at });
  try {
    localStorage.setItem(KEY, value);
  } catch {
    // The host's copy serves as well.
  }
  saveHostData({ key: KEY, value });
  return () => {
    if (readContext(readLocal())?.token !== token) return;
    localStorage.removeItem(KEY);
    saveHostData({ key: KEY, value: '' });
  };
}

/** A question with the material of the meeting screen that its user came from. */
export function applyMeetingPromptContext(question: string): string {
  const context = readContext(readLocal() || readHostData({ key: KEY }));
  const isValid = context?.identity === meetingChatIdentity() && Date.now() - context.at <= VALID_MS;
  return isValid && context.prefix ? `${context.prefix}\n${question.trim()}` : question;
}

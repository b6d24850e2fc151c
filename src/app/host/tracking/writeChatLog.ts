import { getHostAdapter } from '../hostBridge';
import { getVersionTopThree } from '../hostUser';

const CHAT_LOG_ACTION = '922604220006';

interface ChatLogOptions {
  /** "native": the host's log file only, neither console nor tracking. */
  channel?: 'native';
  level?: 'debug' | 'info' | 'warn' | 'error';
  tag?: string;
}

const toText = (content: unknown): string =>
  typeof content === 'string' ? content : (JSON.stringify(content) ?? String(content ?? ''));

/** Writes a diagnostic record; only the native channel tells whether that worked. Never hand it a session id, a login token or a file's secret. */
export function writeChatLog(
  content: unknown,
  { channel, level = 'info', tag = 'OrvexChat' }: ChatLogOptions = {},
): boolean | undefined {
  try {
    const host = getHostAdapter();
    if (channel === 'native') return host.writeNativeLog(level, tag, toText(content));
    const record = {
      content,
      time: new Date().toLocaleString(),
      version: getVersionTopThree(),
      type: 'orvexChat',
    };
    console.log(record);
    host.writeNativeLog(level, tag, toText(record));
    host.track(CHAT_LOG_ACTION, record);
  } catch (error) {
    // A record that can't be written as JSON.
    if (channel === 'native') return false;
    console.error(error);
  }
  return undefined;
}

import { useCallback, useState } from 'react';

const MOST = 50;

interface LoggedEvent {
  id: number;
  time: string;
  text: string;
}

/** Adds a line to the log; the detail goes to the console. */
export type LogEvent = (text: string, detail?: unknown) => void;

/** The last things that have happened, to be shown on the page. */
export function useEventLog(): { events: readonly LoggedEvent[]; log: LogEvent } {
  const [events, setEvents] = useState<readonly LoggedEvent[]>([]);
  const log = useCallback<LogEvent>((text, detail) => {
    if (detail !== undefined) console.info('[WechatOpenLaunchAppTest]', text, detail);
    const time = new Date().toLocaleTimeString('zh-CN', { hour12: false });
    setEvents((before) => {
      const id = (before[before.length - 1]?.id ?? 0) + 1;
      return [...before.slice(1 - MOST), { id, time, text }];
    });
  }, []);
  return { events, log };
}

import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { createMeetingRecorder, type MeetingRecorder } from './createMeetingRecorder';

const RECORDING_LIMIT_SECONDS = 3600;

export type RecorderState = 'idle' | 'requesting' | 'recording' | 'stopping';

/** One recording at a time. It ends by itself after an hour, or when the page goes to the background. */
export function useInAppRecorder(onRecorded: (file: File) => void) {
  const [state, setState] = useState<RecorderState>('idle');
  const [seconds, setSeconds] = useState(0);
  const [error, setError] = useState<unknown>(null);
  const current = useRef<MeetingRecorder>(undefined);
  /** Taps and events of the page come faster than renders. */
  const stateNow = useRef<RecorderState>('idle');
  const handOver = useRef(onRecorded);
  useLayoutEffect(() => {
    handOver.current = onRecorded;
  });

  const enter = useCallback((next: RecorderState) => {
    stateNow.current = next;
    setState(next);
  }, []);

  const cancel = useCallback(() => {
    current.current?.cancel();
    current.current = undefined;
  }, []);

  const fail = useCallback(
    (recorder: MeetingRecorder, failure: unknown) => {
      if (current.current !== recorder) return;
      cancel();
      setError(failure);
      enter('idle');
    },
    [cancel, enter],
  );

  const stop = useCallback(async () => {
    const recorder = current.current;
    if (!recorder || stateNow.current !== 'recording') return;
    enter('stopping');
    try {
      const file = await recorder.stop();
      if (current.current !== recorder) return;
      cancel();
      enter('idle');
      handOver.current(file);
    } catch (failure) {
      fail(recorder, failure);
    }
  }, [cancel, enter, fail]);

  const start = useCallback(async () => {
    if (current.current) return;
    setError(null);
    setSeconds(0);
    enter('requesting');
    const recorder: MeetingRecorder = createMeetingRecorder({
      onInterrupted: async (reason) => {
        if (current.current !== recorder || stateNow.current !== 'recording') return;
        await stop();
        setError(reason);
      },
    });
    current.current = recorder;
    try {
      await recorder.start();
      if (current.current === recorder) enter('recording');
    } catch (failure) {
      fail(recorder, failure);
    }
  }, [enter, fail, stop]);

  useEffect(() => {
    if (state !== 'recording') return undefined;
    const begin = Date.now();
    const timer = setInterval(() => {
      const elapsed = Math.floor((Date.now() - begin) / 1000);
      setSeconds(elapsed);
      if (elapsed >= RECORDING_LIMIT_SECONDS) void stop();
    }, 1000);
    return () => clearInterval(timer);
  }, [state, stop]);

  useEffect(() => {
    const leave = () => {
      if (stateNow.current === 'requesting') {
        cancel();
        enter('idle');
      } else void stop();
    };
    const hide = () => document.visibilityState === 'hidden' && leave();
    document.addEventListener('visibilitychange', hide);
    window.addEventListener('pagehide', leave);
    return () => {
      document.removeEventListener('visibilitychange', hide);
      window.removeEventListener('pagehide', leave);
      cancel();
    };
  }, [cancel, enter, stop]);

  const clearError = useCallback(() => setError(null), []);
  return { state, seconds, error, start, stop, cancel, clearError, busy: state !== 'idle' };
}

import { useEffect, useRef, useState } from 'react';
import { APP_LINK } from '~/app/base/settings';

/** By then the phone shows the app in place of the page, if there is one. */
const OPENING_MS = 2500;

/** Opens an address in the phone app. A browser doesn't tell whether there is one: the page only sees itself covered. */
export function useOpenApp(address: string) {
  const [status, setStatus] = useState<'idle' | 'opening' | 'failed'>('idle');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const open = () => {
    setStatus('opening');
    window.location.href = APP_LINK + encodeURIComponent(address);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setStatus(document.hidden ? 'idle' : 'failed'), OPENING_MS);
  };
  return { status, open };
}

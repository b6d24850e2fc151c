import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { newId } from '~/app/base/records/dataHelpers';
import { useStepBack } from '~/app/host/navigation/useStepBack';

declare global {
  interface Window {
    /** The route that was opened from the home page in WeChat: behind it there is nothing to go back to. */
    __orvexWechatHomeShareRoute?: string;
  }
}

const START = '/zoltGPT/true';

/** The way back from a shared conversation; a reader who came from outside gets to a chat of their own. */
export function useLeaveShare(): () => void {
  const navigate = useNavigate();
  const stepBack = useStepBack(START);
  const { pathname, search } = useLocation();
  const route = `#${pathname}${search}`;

  useEffect(
    () => () => {
      if (window.__orvexWechatHomeShareRoute === route) delete window.__orvexWechatHomeShareRoute;
    },
    [route],
  );

  return () => {
    if (window.__orvexWechatHomeShareRoute === route) {
      void navigate(`${START}?newChat=${encodeURIComponent(newId())}`, { replace: true });
    } else stepBack();
  };
}

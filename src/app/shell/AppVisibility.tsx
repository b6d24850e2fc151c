import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { getDeviceInfo } from '~/app/host/hostBridge';
import { setManualVisible } from '~/app/host/page/pageVisibility';
import { usePageVisible } from '~/app/host/page/usePageVisible';
import { appActions } from '~/chat/engine/store/appSlice';

declare global {
  interface Window {
    /** Nobody looks at the page: the conversation engine then asks for no title. */
    orvexChatHidden?: boolean;
  }
}

/** These phones report neither a hidden document nor a hidden tab, only a window without focus. */
function followWindowFocus(): (() => void) | undefined {
  const { manufacturer, os } = getDeviceInfo();
  if (String(manufacturer).toLowerCase() !== 'huawei' || os !== 'Android') return undefined;
  const update = () => setManualVisible(document.hasFocus());
  window.addEventListener('focus', update);
  window.addEventListener('blur', update);
  return () => {
    window.removeEventListener('focus', update);
    window.removeEventListener('blur', update);
  };
}

/** Tells the store and the engine whether the page is seen. On its own, so that a change draws nothing else anew. */
export function AppVisibility() {
  const isHidden = !usePageVisible();
  const dispatch = useDispatch();
  useEffect(() => {
    window.orvexChatHidden = isHidden;
    dispatch(appActions.setIsHidden(isHidden));
  }, [isHidden, dispatch]);
  useEffect(followWindowFocus, []);
  return null;
}

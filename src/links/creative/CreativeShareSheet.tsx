import { CreativeSharePopup } from '~/chat/share/sheets/CreativeSharePopup';
import { hasSheetPage, useSheetPage } from '~/ui/sheet/useSheetPage';
import type { Creative } from '../creativeApi';
import type { WechatTarget } from './shareCreative';

interface CreativeShareSheetProps {
  creative: Creative;
  visible: boolean;
  onClose: () => void;
  onShare: (target: WechatTarget) => void;
}

/** The phone shows the same sheet over its own controls. */
function PhoneShareSheet({ creative, onClose, onShare }: Omit<CreativeShareSheetProps, 'visible'>) {
  const { name, description } = creative;
  useSheetPage('orvexCreativeShare', { name, description }, ({ action, selection }) => {
    if (action === 'close') onClose();
    if (action === 'select' && (selection === 'friend' || selection === 'timeline')) onShare(selection);
  });
  return null;
}

/** Asks where a creative is to be sent, in the best way that the phone has. */
export function CreativeShareSheet({ visible, ...sheet }: CreativeShareSheetProps) {
  if (hasSheetPage('orvexCreativeShare')) return visible && <PhoneShareSheet {...sheet} />;
  return <CreativeSharePopup {...sheet} visible={visible} />;
}

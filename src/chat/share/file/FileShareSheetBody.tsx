import { useTranslation } from 'react-i18next';
import { copyText } from '~/app/host/copyText';
import { shareContent } from '~/app/host/hostBridge';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { IconButton } from '~/ui/controls/IconButton';
import { Icon } from '~/ui/icons/Icon';
import { showToast } from '~/ui/showToast';
import { buildSharePayload, SHARE_CHANNELS } from '../buildSharePayload';
import { ShareTargets } from '~/ui/controls/ShareTargets';
import './FileShareSheetBody.css';

/** Whether the sheet also shows the link itself. */
const SHOW_FILE_SHARE_LINK: boolean = false;

interface FileShareSheetBodyProps {
  shareUrl?: string;
  fileName?: string;
}

/** The file, and the ways on which its link can leave. */
export function FileShareSheetBody({ shareUrl = '', fileName = '' }: FileShareSheetBodyProps) {
  const { t } = useTranslation();
  const name = fileName || t('fileShareDefaultTitle');
  const fail = () => void showToast(t('shareCreateFail'), { icon: 'fail', duration: 2000 });

  const copy = () => {
    trackEvent('chat.share.file.copy-link');
    if (copyText(shareUrl)) void showToast(t('shareCopySuccess'), { icon: 'success', duration: 1000 });
    else fail();
  };
  const sendTo = (channel: 'wechat' | 'timeline') => {
    const type = SHARE_CHANNELS[channel];
    trackEvent(`chat.share.file.${channel}`);
    const payload = buildSharePayload(type, name, t('fileShareContent'), shareUrl);
    if (!shareContent('', '', type, payload)) fail();
  };
  return (
    <>
      <p className="file-share">
        <Icon name="file" />
        <span className="file-share__name">
          {name}
          {SHOW_FILE_SHARE_LINK && <small>{shareUrl || '...'}</small>}
        </span>
        {SHOW_FILE_SHARE_LINK && <IconButton icon="copy" label={t('shareLink')} onClick={copy} />}
      </p>
      <ShareTargets
        disabled={!shareUrl}
        targets={[
          { id: 'wechat', label: t('shareWeChatFriend') },
          { id: 'timeline', label: t('shareWeChatFriendCircle') },
          { id: 'copy', label: t('shareLink') },
        ]}
        onSelect={(id) => (id === 'copy' ? copy() : sendTo(id))}
      />
    </>
  );
}

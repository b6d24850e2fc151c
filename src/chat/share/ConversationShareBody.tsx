import { useTranslation } from 'react-i18next';
import type { FramedBodyProps } from '~/ui/sheet/sheetBodies';
import './ConversationShareBody.css';
import { ShareTargets } from '~/ui/controls/ShareTargets';

interface ConversationShareBodyProps extends FramedBodyProps {
  title?: string;
  shareUrl?: string;
  /** Nothing can be shared now. */
  loading?: boolean;
  /** Also as a picture. */
  hasPicture?: boolean;
}

/** What is being shared, and the ways on which it can leave: "copy", "wechat", "timeline" and "image". */
export function ConversationShareBody({
  title = '',
  shareUrl = '',
  loading = false,
  hasPicture = true,
  onAction,
}: ConversationShareBodyProps) {
  const { t } = useTranslation();
  return (
    <>
      <p className="conversation-share">
        <span className="conversation-share__title">{title || t('shareSelectDialog')}</span>
        <span className="conversation-share__link">{shareUrl}</span>
      </p>
      <ShareTargets
        disabled={loading}
        targets={[
          { id: 'wechat', label: t('shareWeChatFriend') },
          { id: 'timeline', label: t('shareWeChatFriendCircle') },
          ...(hasPicture ? [{ id: 'image', label: t('shareImage') }] : []),
          { id: 'copy', label: t('shareLink') },
        ]}
        onSelect={(name) => onAction?.({ name })}
      />
    </>
  );
}

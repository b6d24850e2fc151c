import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { copyText } from '~/app/host/copyText';
import { isHostApp } from '~/app/host/hostBridge';
import { isWechatBrowser } from '~/app/host/wechat/isWechatBrowser';
import { sharedConversationLink } from '~/chat/share/sharedConversationLink';
import { rememberAddedRounds } from '~/chat/stored/addedRounds';
import { Button } from '~/ui/controls/Button';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { forkSharedCase, sharedCasePath } from './forkSharedCase';
import './SharePreviewFooter.css';
import type { SharedConversation } from './readSharedConversation';
import { useOpenApp } from './useOpenApp';

interface SharePreviewFooterProps {
  shareId: string;
  /** Undefined until the rounds are there. */
  shared: SharedConversation | undefined;
}

const Bar = ({ hint, children }: { hint?: string; children: ReactNode }) => (
  <footer className="share-preview-footer">
    <p className="share-preview-footer__hint" role="status">
      {hint}
    </p>
    <div className="share-preview-footer__buttons">{children}</div>
  </footer>
);

/** In the application: what was shared becomes the beginning of a conversation of one's own. */
function AddToChats({ shareId, shared }: SharePreviewFooterProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { busyId, run } = useBusyAction();
  const tell = (text: string) => void showToast(t(text), { icon: 'fail', duration: 2000 });
  const add = () => {
    if (!shared?.contextId) tell('share_preview_missing_context');
    else
      void run('add', () => forkSharedCase(shareId, shared.contextId), {
        onSuccess: (contextId) => {
          rememberAddedRounds(contextId, shared.taskIds);
          void navigate(sharedCasePath(contextId));
        },
        onError: () => tell('share_preview_add_failed'),
      });
  };
  return (
    <Bar>
      <Button kind="filled" isBusy={!!busyId} onClick={add}>
        {t(busyId ? 'share_preview_adding_to_conversation' : 'share_preview_add_to_conversation')}
      </Button>
    </Bar>
  );
}

const isMiniProgram = () => /miniProgram/i.test(navigator.userAgent);

/** Anywhere else: the way into the application, which WeChat's browser bars. */
function OpenInApp({ shareId }: { shareId: string }) {
  const { t } = useTranslation();
  const link = sharedConversationLink(shareId);
  const app = useOpenApp(link);
  const [isCopied, setIsCopied] = useState(false);
  const isBarred = isWechatBrowser();
  const copy = () => {
    if (copyText(link)) setIsCopied(true);
    else void showToast(t('share_preview_copy_failed'), { duration: 2000 });
  };
  const hint = () => {
    if (isCopied) return 'share_preview_copied_hint';
    if (isBarred) return isMiniProgram() ? 'share_preview_miniprogram_hint' : 'share_preview_browser_hint';
    return app.status === 'failed' ? 'share_preview_open_failed' : undefined;
  };
  const OPEN = {
    idle: 'share_preview_open_app',
    opening: 'share_preview_open_preparing',
    failed: 'share_preview_open_retry',
  };
  const told = hint();
  return (
    <Bar hint={told && t(told)}>
      <Button kind={isBarred ? 'filled' : 'plain'} onClick={copy}>
        {t('share_preview_copy_link')}
      </Button>
      {!isBarred && (
        <Button kind="filled" onClick={app.open}>
          {t(OPEN[app.status])}
        </Button>
      )}
    </Bar>
  );
}

/** Goes on with a shared conversation. */
export const SharePreviewFooter = (share: SharePreviewFooterProps) =>
  isHostApp() ? <AddToChats {...share} /> : <OpenInApp shareId={share.shareId} />;

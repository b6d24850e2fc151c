import { type RefObject, useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { copyText } from '~/app/host/copyText';
import { shareContent } from '~/app/host/hostBridge';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import { trackChatActionIfEnabled, trackEvent } from '~/app/host/tracking/trackingAdapter';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { useSaveSuccessToast } from '~/ui/useSaveSuccessToast';
import { useWaitingToast } from '~/ui/useWaitingToast';
import { buildSharePayload, SHARE_CHANNELS, type ShareChannel } from './buildSharePayload';
import { ConversationShareBody } from './ConversationShareBody';
import { endSharing } from './endSharing';
import { SharePicturePreview } from '~/ui/pictures/SharePicturePreview';
import { useSharePicture } from './picture/useSharePicture';
import './ShareDock.css';
import { type ShareRound, shareSelection } from './shareSelection';
import { useShareLink } from './useShareLink';
import { useShownInHost } from '~/app/host/useShownInHost';

/** By the names of the body's actions. */
const TRACKED = {
  copy: { action: 'copyLink', event: 'chat.share.copy-link' },
  wechat: { action: 'wechat', event: 'chat.share.wechat' },
  timeline: { action: 'timeline', event: 'chat.share.timeline' },
  image: { action: 'image', event: 'chat.share.image' },
} as const;

type ShareAction = keyof typeof TRACKED;
const isShareAction = (name: string): name is ShareAction => name in TRACKED;

interface ShareDockProps {
  /** Shows the rounds; a picture is made of what stands there. */
  listRef: RefObject<HTMLElement | null>;
  /** The conversation is that of an advisor's client. */
  isClientRecord?: boolean;
  /** The rounds to choose from, and their conversation; those of the chat by default. */
  conversationQa?: readonly ShareRound[];
  conversationContextId?: string;
}

/** Takes the place of the message box while rounds are chosen, and sends them on. */
export function ShareDock({
  listRef,
  isClientRecord = false,
  conversationQa,
  conversationContextId,
}: ShareDockProps) {
  const { t } = useTranslation();
  const qaList = useSelector(({ a2a }: ConversationState) => a2a.qaList);
  const chosen = useSelector(({ a2a }: ConversationState) => a2a.shareQAIdList);
  const ownContextId = useSelector(({ a2a }: ConversationState) => a2a.contextId);
  const businessCode = useSelector(({ a2a }: ConversationState) => a2a.qaContextInfo.businessCode);
  const rounds = conversationQa ?? qaList;
  const selection = useMemo(() => shareSelection(rounds, chosen), [rounds, chosen]);
  const contextId = conversationContextId ?? ownContextId;
  const link = useShareLink(selection, { contextId, businessCode });
  const picture = useSharePicture(listRef);
  const [pictureUrl, setPictureUrl] = useState('');
  const tellSaved = useSaveSuccessToast();
  const { busyId, run } = useBusyAction();
  useWaitingToast(t('GeneratingPleaseWait'), busyId !== null && busyId !== 'image' && !link.url);
  useShownInHost('chatShareVisible');
  useEffect(() => endSharing, []);

  const fail = () => void showToast(t('shareCreateFail'), { icon: 'fail', duration: 2000 });

  const copy = async () => {
    const url = await link.take();
    // Without a link its own failure has been told.
    if (!url) return;
    if (copyText(url)) void showToast(t('shareCopySuccess'), { icon: 'success', duration: 1000 });
    else fail();
  };
  const sendTo = async (channel: ShareChannel) => {
    const url = await link.take();
    if (!url) return;
    const payload = buildSharePayload(channel, t('shareTitle'), selection.title, url);
    if (shareContent(t('shareTitle'), selection.title, channel, payload)) endSharing();
    else fail();
  };
  const takePicture = async () => setPictureUrl(await picture.take(selection));
  const actions: Record<ShareAction, () => Promise<void>> = {
    copy,
    wechat: () => sendTo(SHARE_CHANNELS.wechat),
    timeline: () => sendTo(SHARE_CHANNELS.timeline),
    image: takePicture,
  };
  const share = (name: string) => {
    if (!isShareAction(name) || busyId) return;
    const { action, event } = TRACKED[name];
    trackChatActionIfEnabled(action);
    if (isClientRecord) trackLinkAction(action);
    trackEvent(event);
    void run(name, actions[name]);
  };

  return (
    <section className="chat-share-dock" aria-label={t('shareTo')}>
      <SheetHeading
        title={t('shareTo')}
        closeLabel={t('cancel')}
        onClose={endSharing}
        isLocked={busyId !== null}
      />
      <div className="chat-share-dock__body">
        <ConversationShareBody
          title={selection.title}
          shareUrl={link.url}
          loading={selection.taskIds.length === 0}
          onAction={({ name }) => share(name)}
        />
      </div>
      {picture.layout}
      {pictureUrl && <SharePicturePreview url={pictureUrl} onClose={endSharing} onSaveSuccess={tellSaved} />}
    </section>
  );
}

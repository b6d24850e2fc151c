import type { ReactNode } from 'react';
import { translate } from '~/i18n/translate';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import './ChatFrame.css';
import type { ChatPageState } from './useChatPage';
import { useKeyboardOpen } from './useKeyboardOpen';

const ChatHeader = lazyComponent(() => import('../header/ChatHeader').then((m) => m.ChatHeader));
const ChatShareHeader = lazyComponent(() =>
  import('../header/ChatShareHeader').then((m) => m.ChatShareHeader),
);

/** The whole page: its title bar, and below it the regions that share the height. */
export function ChatFrame({ page, children }: { page: ChatPageState; children: ReactNode }) {
  const { place, hasQuestions, isSharing, hasHeader, hasTopBanner } = page;
  const { isNewHome, isClientRecord } = place;
  const keyboard = useKeyboardOpen();
  const isStart = isNewHome && !hasQuestions;
  const classes = [
    'chat-index-container',
    isSharing && 'chat-index-sharing',
    isClientRecord && 'chat-index-client-record',
    isNewHome && 'chat-index-orvex',
    isStart && 'chat-index-new-home',
    isStart && hasTopBanner && 'chat-index-new-home-no-header',
    hasHeader && 'chat-index-with-route-header',
    hasHeader && isNewHome && 'chat-index-orvex-header',
    keyboard.isOpen && 'chat-index-typing',
  ];
  return (
    <div className={classes.filter(Boolean).join(' ')} {...keyboard.listeners}>
      {!isSharing && !isClientRecord && (
        <button
          type="button"
          className="orvex-unseen chat-to-box"
          onClick={() => page.inputRef.current?.externalInput(page.inputRef.current.getDraft())}
        >
          {translate('chat.toMessageBox')}
        </button>
      )}
      <LazyPart placeholder={<div className="chat-header-place" />} ifFails="line">
        {isSharing ? <ChatShareHeader /> : hasHeader && <ChatHeader page={page} />}
      </LazyPart>
      {children}
    </div>
  );
}

import type { ReactNode } from 'react';
import { useKeyboardSafeArea } from '~/app/host/page/useKeyboardSafeArea';
import { Icon } from '~/ui/icons/Icon';
import { AccountPage } from '../../AccountPage';
import './TagLabPage.css';

interface TagLabPageProps {
  title: string;
  /** What the field below is. */
  label: string;
  /** Nothing has been written. */
  isEmpty: boolean;
  /** They only look like those of the chat: nothing is sent from here. */
  onVoice: () => void;
  onSend: () => void;
  input: ReactNode;
  children: ReactNode;
}

/** For testers: a message box below what it makes of its text. */
export function TagLabPage({ title, label, isEmpty, onVoice, onSend, input, children }: TagLabPageProps) {
  useKeyboardSafeArea();
  return (
    <AccountPage title={title} name="tag-lab">
      {children}
      <div className="tag-lab__room" />
      <div className="tag-lab__dock">
        <p>{label}</p>
        <div className="tag-lab__box">
          <button type="button" aria-label="Voice" onClick={onVoice}>
            <Icon name="voice" size={24} />
          </button>
          <div className="tag-lab__input">{input}</div>
          <button
            type="button"
            aria-label="Send"
            className="tag-lab__send"
            disabled={isEmpty}
            onClick={onSend}
          >
            <Icon name="send" />
          </button>
        </div>
      </div>
    </AccountPage>
  );
}

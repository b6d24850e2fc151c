import { type ReactNode, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { getAccountScope, isAccountScopeCurrent, watchAccount } from '~/app/net/accountScope';
import { translate } from '~/i18n/translate';
import './confirm.css';
import './layer/holdTaps.css';
import { useModal } from './layer/useModal';

const DOUBLE_TAP_MS = 400;

interface Question {
  title?: string;
  content?: ReactNode;
  confirmText?: string;
  cancelText?: string;
  /** There is nothing to choose, only to take note of. */
  isNotice?: boolean;
  /** What follows can't be undone. */
  isDangerous?: boolean;
  /** A field in the content takes the focus; a yes counts only when this allows it, for which the question waits. */
  accepts?: () => boolean | Promise<boolean>;
}

function ConfirmDialog({
  title = '',
  content = '',
  confirmText = translate('confirm'),
  cancelText = translate('cancel'),
  isDangerous = false,
  isNotice = false,
  accepts,
  onAnswer,
}: Question & { onAnswer: (isConfirmed: boolean) => void }) {
  const refuse = () => onAnswer(false);
  const label = title || (typeof content === 'string' ? content : '');
  const [isBusy, setBusy] = useState(false);
  const agree = async () => {
    if (isBusy) return;
    setBusy(true);
    if (!accepts || (await accepts())) onAnswer(true);
    else setBusy(false);
  };
  const [since] = useState(Date.now);
  const modal = useModal({ label, onClose: refuse, hasFocusedField: !!accepts });
  return (
    <div className="orvex-confirm">
      {/* The second tap of a double one lands here before anybody has read the question. */}
      <div className="orvex-confirm__mask" onClick={() => Date.now() - since > DOUBLE_TAP_MS && refuse()} />
      <div {...modal} className="orvex-confirm__card">
        {/* A field in it answers by the keyboard's own button, too. */}
        <form
          onSubmit={(event) => {
            event.preventDefault();
            void agree();
          }}
        >
          {title && <h2>{title}</h2>}
          {typeof content === 'string' ? content && <p>{content}</p> : content}
          <div className="orvex-confirm__actions hold-taps">
            {!isNotice && (
              <button type="button" onClick={refuse}>
                {cancelText}
              </button>
            )}
            <button
              type="submit"
              className={isDangerous ? 'is-dangerous' : 'is-primary'}
              aria-busy={isBusy || undefined}
            >
              {confirmText}
            </button>
          </div>
        </form>
      </div>
    </div>
  );
}

/**
 * Asks before something that can't be taken back or takes long. Closed in any other way the answer is no; so it is when
 * somebody else has signed in meanwhile.
 */
export function confirm(question: Question): Promise<boolean> {
  const asked = getAccountScope();
  const place = document.body.appendChild(document.createElement('div'));
  const root = createRoot(place);
  return new Promise((resolve) => {
    const answer = (isConfirmed: boolean) => {
      unwatch();
      root.unmount();
      place.remove();
      resolve(isConfirmed && isAccountScopeCurrent(asked));
    };
    const unwatch = watchAccount((change) => change === 'user' && answer(false));
    root.render(<ConfirmDialog {...question} onAnswer={answer} />);
  });
}

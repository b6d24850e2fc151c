import { createRoot } from 'react-dom/client';
import { translate } from '~/i18n/translate';
import './confirm.css';
import { useModal } from './layer/useModal';

interface Question {
  title?: string;
  content?: string;
  confirmText?: string;
  cancelText?: string;
  /** What follows can't be undone. */
  isDangerous?: boolean;
}

function ConfirmDialog({
  title = '',
  content = '',
  confirmText = translate('confirm'),
  cancelText = translate('cancel'),
  isDangerous = false,
  onAnswer,
}: Question & { onAnswer: (isConfirmed: boolean) => void }) {
  const refuse = () => onAnswer(false);
  const modal = useModal({ label: title || content, onClose: refuse });
  return (
    <div className="orvex-confirm">
      <div className="orvex-confirm__mask" onClick={refuse} />
      <div {...modal} className="orvex-confirm__card">
        {title && <h2>{title}</h2>}
        {content && <p>{content}</p>}
        <div className="orvex-confirm__actions">
          <button type="button" onClick={refuse}>
            {cancelText}
          </button>
          <button
            type="button"
            className={isDangerous ? 'is-dangerous' : 'is-primary'}
            onClick={() => onAnswer(true)}
          >
            {confirmText}
          </button>
        </div>
      </div>
    </div>
  );
}

/** Asks before something that can't be taken back or takes long. Closed in any other way the answer is no. */
export function confirm(question: Question): Promise<boolean> {
  const place = document.body.appendChild(document.createElement('div'));
  const root = createRoot(place);
  return new Promise((resolve) => {
    const answer = (isConfirmed: boolean) => {
      root.unmount();
      place.remove();
      resolve(isConfirmed);
    };
    root.render(<ConfirmDialog {...question} onAnswer={answer} />);
  });
}

import type { ReactNode } from 'react';
import { translate } from '~/i18n/translate';
import { confirm } from '~/ui/confirm';
import { Icon } from '~/ui/icons/Icon';
import { LineIcon } from '~/ui/icons/LineIcon';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import './FullTextCitationButton.css';
import type { CitationStatus } from './useFileCitation';

interface FullTextCitationButtonProps {
  status: CitationStatus;
  isStarting: boolean;
  disabled?: boolean;
  /** Called once the reader has agreed to the wait. */
  onStart: () => void;
}

const confirmTrace = (): Promise<boolean> =>
  confirm({
    title: translate('citation_fulltext_confirm_title'),
    content: translate('citation_fulltext_confirm_desc'),
    confirmText: translate('citation_fulltext_confirm_ok'),
    cancelText: translate('citation_fulltext_confirm_cancel'),
  });

const BUTTON = 'orvex-fulltext-citation-iconBtn';

function buttonFor({
  status,
  isStarting,
  disabled = false,
  onStart,
}: FullTextCitationButtonProps): ReactNode {
  const label = (text: string) => <span className="orvex-fulltext-citation-label">{text}</span>;
  switch (status) {
    case 'done': {
      const text = translate('citation_fulltext_done');
      return (
        <button type="button" className={`${BUTTON} ${BUTTON}--done`} tabIndex={-1} title={text}>
          <Icon name="check" size={18} />
          {label(text)}
        </button>
      );
    }
    case 'pending':
    case 'running': {
      const text = translate('citation_fulltext_polling');
      return (
        <span className={BUTTON} title={text}>
          <LineIcon path="M12 3a9 9 0 1 1-9 9" size={18} className="orvex-fulltext-citation-spin" />
          {label(text)}
        </span>
      );
    }
    case null:
    case 'failed':
    case 'unknown': {
      const text = translate('citation_fulltext_button');
      const start = async () => {
        if (await confirmTrace()) onStart();
      };
      return (
        <button
          type="button"
          className={`${BUTTON} ${BUTTON}--idle`}
          title={text}
          {...pressableWhen(!isStarting && !disabled, start)}
        >
          <Icon name="quote" size={18} />
          {label(text)}
        </button>
      );
    }
    default:
      return null;
  }
}

/** Offers to trace a whole document back to its sources, and shows how far that is. */
export const FullTextCitationButton = (props: FullTextCitationButtonProps) =>
  props.status === undefined ? null : <div className="orvex-fulltext-citation">{buttonFor(props)}</div>;

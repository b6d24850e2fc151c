import type { ReactNode } from 'react';
import { translate } from '~/i18n/translate';
import { CopyIcon } from './textIcons';
import './CopyTable.css';

interface CopyTableProps {
  /** More columns than a phone shows at once: the table may be wider than the text. */
  isWide: boolean;
  children: ReactNode;
}

/** The text's tap handler copies the table that it finds drawn here. */
export const CopyTable = ({ isWide, children }: CopyTableProps) => (
  <div className="orvex-markdown-copy-table">
    <div className="orvex-markdown-copy-table-header">
      <span>{translate('Table')}</span>
      <span className="copy-button-table" role="button" aria-label={translate('Copy')}>
        <CopyIcon />
      </span>
    </div>
    <div className="orvex-markdown-copy-table-content">
      <table className={isWide ? 'orvex-markdown-copy-table-content-table-width' : undefined}>
        {children}
      </table>
    </div>
  </div>
);

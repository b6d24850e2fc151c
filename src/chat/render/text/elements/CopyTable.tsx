import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import './CopyTable.css';
import './sheets.css';

interface CopyTableProps {
  /** More columns than a phone shows at once: the table may be wider than the text. */
  isWide: boolean;
  children: ReactNode;
}

/** The text's tap handler copies the table that it finds drawn here. */
export function CopyTable({ isWide, children }: CopyTableProps) {
  const { t } = useTranslation();
  return (
    <div className="orvex-markdown-copy-table">
      <div className="orvex-markdown-copy-table-header">
        <span>{t('Table')}</span>
        <span className="copy-button-table" role="button" tabIndex={0} aria-label={t('Copy')}>
          <Icon name="copy" size={16} />
        </span>
      </div>
      <div className="orvex-markdown-copy-table-content">
        <table className={isWide ? 'orvex-markdown-copy-table-content-table-width' : undefined}>
          {children}
        </table>
      </div>
    </div>
  );
}

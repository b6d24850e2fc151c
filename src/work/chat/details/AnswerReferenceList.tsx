import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import type { ReferencePage } from '../../data/records/WorkRecords';
import type { AsyncResourceState } from '../../data/requests/useAsyncResource';
import { WorkEmptyState } from '../../frame/WorkEmptyState';
import { WorkStateGate } from '../../frame/WorkStateGate';
import './AnswerReferenceList.css';

interface AnswerReferenceListProps {
  state: AsyncResourceState<ReferencePage>;
  pageNo: number;
  onPageChange: (pageNo: number) => void;
}

/** What the answers of a chat refer to. */
export function AnswerReferenceList({ state, pageNo, onPageChange }: AnswerReferenceListProps) {
  const { t } = useTranslation();
  const { items = [], total = 0, totalPages = 1 } = state.data ?? {};
  const pages = Math.max(1, totalPages);
  return (
    <WorkStateGate state={state}>
      {items.map(({ evidence_id, listIndex, text, table, type, publishdate }, index) => (
        <div key={`${pageNo} ${evidence_id ?? listIndex ?? index}`} className="orvex-work-reference">
          <strong>{text || table?.title || t('work.references')}</strong>
          <small>{[type, publishdate].filter(Boolean).join(' · ')}</small>
        </div>
      ))}
      {!items.length && <WorkEmptyState kind="references">{t('work.noReferences')}</WorkEmptyState>}
      {pages > 1 && (
        <footer className="orvex-work-reference-pager">
          <Button isSmall disabled={pageNo <= 1} onClick={() => onPageChange(pageNo - 1)}>
            {t('work.previousPage')}
          </Button>
          <span>{t('work.pageSummary', { page: pageNo, pages, total })}</span>
          <Button isSmall disabled={pageNo >= pages} onClick={() => onPageChange(pageNo + 1)}>
            {t('work.nextPage')}
          </Button>
        </footer>
      )}
    </WorkStateGate>
  );
}

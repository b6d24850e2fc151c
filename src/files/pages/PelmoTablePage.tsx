import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { isRecord } from '~/app/base/records/read';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { DynamicVirtualTable } from '~/chat/render/tree/DynamicVirtualTable';
import { HeaderPage } from '~/ui/header/HeaderPage';
import './PelmoTablePage.css';

const COLUMN_WIDTH = 120;
const ROW_HEIGHT = 44;

type Columns = NonNullable<Parameters<typeof DynamicVirtualTable>[0]['columns']>;

/** The table that was put into the store before the page opened. */
export function PelmoTablePage() {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  const { columns, dataSource } = useSelector(({ a2a }: ConversationState) => a2a.pelmoTableData);
  const rows = useMemo(() => dataSource.filter(isRecord), [dataSource]);
  return (
    <HeaderPage title={t('tablePage')} nativeMode="title" onBack={stepBack}>
      <div className="table-page">
        <DynamicVirtualTable
          columns={(columns as Columns).map((column) => ({ width: COLUMN_WIDTH, ...column }))}
          data={rows}
          height="100%"
          estimatedRowHeight={ROW_HEIGHT}
          dynamicRowHeight
          noRowsRenderer
        />
      </div>
    </HeaderPage>
  );
}

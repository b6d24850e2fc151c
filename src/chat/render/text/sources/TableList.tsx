import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { dateLib } from '~/app/base/text/dateLib';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { CitedSource } from '~/chat/engine/store/A2AState';
import { TABLE_SOURCE_TYPE } from './citationSources';
import type { TableSource } from './listedSources';
import { RefTag } from './RefTag';
import './sources.css';

/** What the citation sheet shows a table by, whole. The span only fills the record. */
const citationOf = ({ uuid = -1, question }: TableSource, qaId: string, viewData: unknown): CitedSource => ({
  url: { url: `/keshTable?qaid=${qaId}&arrayIndex=${uuid}`, title: question },
  start: 36,
  end: 3148,
  index: 2,
  type: TABLE_SOURCE_TYPE,
  viewData,
});

export interface TableListProps {
  data: TableSource[];
  /** Names the answer that the tables belong to. */
  qaId?: string;
  /** What the sheet gets to know of that answer. */
  readAnswer?: () => unknown;
}

function TableListItem({
  item,
  qaId = '',
  readAnswer,
}: Omit<TableListProps, 'data'> & { item: TableSource }) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const open = () => {
    const value = [[citationOf(item, qaId, readAnswer?.())]];
    dispatch(a2aActions.setShowPopData({ isShowPop: true, flag: 'Kesh', value }));
  };
  return (
    <li>
      <button type="button" className="source-row table-list-item" onClick={open}>
        <span className="source-row__title">{item.tbQuestion}</span>
        <span className="source-row__line">
          <RefTag type={TABLE_SOURCE_TYPE} text={t('Data')} />
          {dateLib().format('YYYY-MM-DD')}
        </span>
      </button>
    </li>
  );
}

/** The tables that an answer computed; each opens in the citation sheet. */
export function TableList({ data, qaId, readAnswer }: TableListProps) {
  if (!qaId) console.warn('GPTTable: qaId is required');
  if (!qaId || !data.length) return null;
  return (
    <ul className="source-list kesh-excl-list">
      {data.map((item) => (
        <TableListItem key={item.uuid ?? -1} item={item} qaId={qaId} readAnswer={readAnswer} />
      ))}
    </ul>
  );
}

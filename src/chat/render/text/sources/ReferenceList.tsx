import type { HTMLAttributes } from 'react';
import { useTranslation } from 'react-i18next';
import { dateLib } from '~/app/base/text/dateLib';
import { stripHtmlTags } from '~/app/base/text/stripHtmlTags';
import { ReferenceSourceType } from '~/chat/engine/conversation/conversationConstants';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import type { TableSource } from './listedSources';
import type { ReferenceItem } from './ReferenceItem';
import { RefTag } from './RefTag';
import { resolveSourceLink } from './resolveSourceLink';
import './sources.css';
import { TableList, type TableListProps } from './TableList';

const RANKS: Record<string, number> = {
  Kesh: 0,
  N: 1,
  RN: 1,
  L: 1,
  R: 2,
  A: 3,
  YQ: 4,
  WWW: 4,
  DEEPDATA: 4,
  WWWD: 5,
  IMG: 6,
  Tresk: 6,
};

/** Kinds of a lower rank come first. */
export const sourceRank = (type = ''): number => RANKS[type] ?? 99;

function dayOf(date: string | undefined): string {
  const day = dateLib(date || null);
  return day.isValid() ? day.format('YYYY-MM-DD') : '';
}

interface ReferenceItemsProps extends HTMLAttributes<HTMLUListElement> {
  suggest: ReferenceItem[];
}

/** The documents that an answer cites; each opens at its source. */
export function ReferenceItems({ suggest, ...list }: ReferenceItemsProps) {
  const { t } = useTranslation();
  const isChinese = useAppLanguage() === 'zh-CN';
  if (!suggest.length) return null;
  return (
    <ul className="source-list" {...list}>
      {suggest.map((item, index) => (
        <li key={`${item.zoltcode}-${index}`}>
          <button type="button" className="source-row" onClick={() => resolveSourceLink(item)}>
            <span className="source-row__title">{stripHtmlTags(item.text)}</span>
            <span className="source-row__line">
              <RefTag type={item.type} text={t(`RefTag${item.type ?? ''}`, t('RefTag'))} />
              {dayOf(item.publishdate)}
              {item.type === ReferenceSourceType.NEWS && (
                <span className="source-row__site">{isChinese ? item.sitename : item['sitename-01']}</span>
              )}
            </span>
          </button>
        </li>
      ))}
    </ul>
  );
}

interface ReferenceListProps extends Pick<TableListProps, 'qaId' | 'readAnswer'> {
  tableList?: TableSource[];
  suggestList?: ReferenceItem[];
}

/** What an answer drew on: its tables, then its documents. */
export const ReferenceList = ({ tableList = [], suggestList = [], ...answer }: ReferenceListProps) => (
  <div className="reference-list">
    <TableList data={tableList} {...answer} />
    <ReferenceItems suggest={[...suggestList].sort((a, b) => sourceRank(a.type) - sourceRank(b.type))} />
  </div>
);

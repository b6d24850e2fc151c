import { Tabs } from 'antd-mobile';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { AnswerPart } from '../AnswerPart';
import { LazyBoundary } from '../LazyBoundary';
import { type DataSearchGroup, dataSearchGroups } from './dataSearchResults';
import './DataSearchTool.css';

interface DataSearchToolProps {
  result?: unknown;
  _questionInfo?: QuestionInfo;
}

/** What a data search found, a tab for each kind of search. */
export function DataSearchTool({ result, _questionInfo }: DataSearchToolProps) {
  const { t } = useTranslation();
  const groups = useMemo(() => dataSearchGroups(result), [result]);
  if (groups.length === 0) return <div className="data-search-empty">{t('no_data')}</div>;
  return (
    <div className="DataSearchTool">
      <Tabs className="data-search-tabs" defaultActiveKey={groups[0].type}>
        {groups.map((group) => (
          <Tabs.Tab key={group.type} title={t(`data_search_${group.type}`)}>
            <LazyBoundary>
              <SearchFiles {...group} _questionInfo={_questionInfo} />
            </LazyBoundary>
          </Tabs.Tab>
        ))}
      </Tabs>
    </div>
  );
}

function SearchFiles({ type, items, _questionInfo }: DataSearchGroup & DataSearchToolProps) {
  const isData = type === 'dataquery';
  return (
    <div className={`data-search-tab-content${isData ? ' data-search-tab-content--table' : ''}`}>
      {items.map(({ question, url }, index) => (
        <div key={`${index}-${url}`} className="data-search-item">
          <AnswerPart
            name={isData ? 'A2A.RemoteTable' : 'A2A.InformationSearch'}
            url={url}
            title={question}
            expandableCard={!isData}
            _questionInfo={_questionInfo}
          />
        </div>
      ))}
    </div>
  );
}

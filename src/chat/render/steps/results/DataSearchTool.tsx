/*
 * Shows the files of a data search in tabs, one for each group that has files. The raw result is
 * grouped first, and an empty grouping ends in a notice. Otherwise the tabbed part keeps two
 * states, the open tab and the tabs opened so far, which decide what is visible and what is
 * mounted.
 */
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { Tabs } from '~/ui/controls/Tabs';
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
  return <GroupTabs groups={groups} _questionInfo={_questionInfo} />;
}

/**
 * Needs at least one group, because the first one is read without a check; the caller handles the
 * empty case before it draws this.
 */
function GroupTabs({ groups, _questionInfo }: { groups: DataSearchGroup[]; _questionInfo?: QuestionInfo }) {
  const { t } = useTranslation();
  // React uses this argument on the first render only, so a later result with other groups in
  // front doesn't move the reader to another tab.
  const [open, setOpen] = useState(groups[0].type);
  // What was read once stays, where it was and loaded.
  const [seen, setSeen] = useState([open]);
  // The first visit adds the type to `seen`, which mounts its pane; later visits only switch
  // `hidden`. From ['dataquery'], choosing 'web' gives ['dataquery', 'web'], and going back to
  // 'dataquery' leaves that list as it is.
  const choose = (type: DataSearchGroup['type']) => {
    setOpen(type);
    if (!seen.includes(type)) setSeen([...seen, type]);
  };
  return (
    <div className="DataSearchTool">
      <Tabs
        className="data-search-tabs"
        label={t('data_search_tool')}
        tabs={groups.map(({ type }) => ({ id: type, label: t(`data_search_${type}`) }))}
        chosen={open}
        onChoose={choose}
      />
      {groups
        .filter(({ type }) => seen.includes(type))
        .map((group) => (
          <div
            key={group.type}
            className="data-search-pane"
            role="tabpanel"
            aria-label={t(`data_search_${group.type}`)}
            hidden={group.type !== open}
          >
            <LazyBoundary>
              <SearchFiles {...group} _questionInfo={_questionInfo} />
            </LazyBoundary>
          </div>
        ))}
    </div>
  );
}

function SearchFiles({ type, items, _questionInfo }: DataSearchGroup & DataSearchToolProps) {
  // Files of `dataquery` are drawn as tables and can't be expanded; those of `rag` and `web` share
  // the other component and can.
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

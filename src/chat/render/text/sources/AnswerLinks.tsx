import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { AnswerRendererProps } from '~/chat/render/tree/AnswerRenderer';
import { Icon } from '~/ui/icons/Icon';

import './sources.css';
import type { AnswerSources } from './citationSources';
import { citedAnswer } from './citedAnswer';
import { listedDocuments, listedTables } from './listedSources';
import { ReferenceList } from './ReferenceList';

/** The list stays as the reader left it, also when the answer is drawn anew. */
function useFolding(stored: boolean | null | undefined, initially: boolean) {
  const [isFolded, setIsFolded] = useState(stored ?? initially);
  const [followed, setFollowed] = useState(stored);
  if (stored !== followed) {
    setFollowed(stored);
    if (typeof stored === 'boolean') setIsFolded(stored);
  }
  return [isFolded, setIsFolded] as const;
}

type AnswerLinksProps = AnswerSources & { collapsed?: boolean } & Pick<AnswerRendererProps, '_questionInfo'> &
  Partial<Pick<AnswerRendererProps, '_state'>>;

/** Says below an answer how many sources it rests on, and unfolds into their list. */
export function AnswerLinks({
  refList,
  suggestList,
  dataList,
  collapsed = true,
  _questionInfo,
  _state,
}: AnswerLinksProps) {
  const { questionIndexID: index = '', dev } = _questionInfo;
  const [isFolded, setIsFolded] = useFolding(dev?.shareShowAnswerLinks, collapsed);
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const tables = useMemo(() => listedTables({ refList, dataList }), [refList, dataList]);
  const documents = useMemo(() => listedDocuments({ suggestList }), [suggestList]);
  const formats = tables.length + documents.length;
  if (!formats) return null;

  const toggle = () => {
    setIsFolded(!isFolded);
    dispatch(a2aActions.updateQAByIndex({ index, dev: { shareShowAnswerLinks: !isFolded } }));
  };
  return (
    <div className="answer-links">
      <div className="answer-collapse-btn">
        <button type="button" className="source-info" aria-expanded={!isFolded} onClick={toggle}>
          <span className="source-info-text">{t('answer_links_count', { formats })}</span>
          <span className="source-info-actions">
            <Icon name="down" className={`source-expand-icon${isFolded ? '' : ' icon-down'}`} />
          </span>
        </button>
      </div>
      {!isFolded && (
        <ReferenceList
          tableList={tables}
          suggestList={documents}
          qaId={index}
          readAnswer={() => citedAnswer(_questionInfo, _state)}
        />
      )}
    </div>
  );
}

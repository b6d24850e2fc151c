import { useMemo } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { getUrlParams } from '~/app/base/links/getUrlParams';
import type { CitedSource } from '~/chat/engine/store/A2AState';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { selectSuggestContentData } from '~/chat/engine/store/a2aSelectors';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import type { TableOwner } from '~/files/citation/loadCitationTable';
import { sourceListsOf } from '~/files/viewers/sourceListsOf';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import type { SheetDescriptor } from '~/ui/sheet/SheetDescriptor';

type CitingItem = Partial<QAItem> & { contextId?: string };

const toOwner = ({ question, index, itemContextId, chatId, contextId, uiState }: CitingItem): TableOwner => ({
  question,
  index,
  itemContextId: itemContextId || chatId || contextId,
  uiState: sourceListsOf(uiState),
});

/** By the table's address: /keshTable?qaid=…&arrayIndex=… */
function tableOwners(groups: CitedSource[][], qaList: QAItem[]): Record<string, TableOwner> {
  const owners: Record<string, TableOwner> = {};
  for (const [span] of groups) {
    const { url } = Object(span?.url) as { url?: string };
    const { qaid } = getUrlParams(url?.split('?')[1]);
    // The question may have left the list since; then the marker's own copy serves.
    const item =
      qaList.find(({ index }) => String(index) === qaid) ?? (span?.viewData as CitingItem | undefined);
    if (url && item) owners[url] = toOwner(item);
  }
  return owners;
}

/** Shows the passages or tables behind a citation that was tapped. The screen draws it as long as the store says so. */
export function CitationSheet() {
  const { value, flag } = useSelector(selectSuggestContentData);
  const store = useStore<ConversationState>();
  const dispatch = useDispatch();

  const descriptor = useMemo((): SheetDescriptor => {
    const groups = value ?? [];
    const data = {
      value: groups.map((group) => group.map(({ viewData: _viewData, ...span }) => span)),
      flag,
      tableSources: flag === 'Kesh' ? tableOwners(groups, store.getState().a2a.qaList) : {},
    };
    // These two titles are the same in every language.
    return flag === 'NEWS'
      ? { type: 'citation', title: '来源摘录', presentation: 'compact', data }
      : { type: 'citation', title: '引用表格', data };
  }, [value, flag, store]);

  return (
    <NativeSheet
      visible
      descriptor={descriptor}
      onClose={() => dispatch(a2aActions.setShowPopData({ isShowPop: false }))}
    />
  );
}

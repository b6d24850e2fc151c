import { MemoryRouter } from 'react-router';
import { assetsActions } from '~/chat/engine/store/assetsSlice';
import { appStore } from '~/chat/engine/store/store';
import { AssetsChatBar } from '~/chat/history/embedded/AssetsChatBar';
import { AssetsChatSheet } from '~/chat/history/embedded/AssetsChatSheet';
import { translate } from '~/i18n/translate';
import { mountScreen } from './mountScreen';

appStore.dispatch(
  assetsActions.setStockDetailContext({
    zoltCode: '600519.SH',
    name: '贵州茅台',
    contextBlock: '<current-stock>当前股票基础信息\n名称：贵州茅台（600519.SH）\n</current-stock>\n',
  }),
);

/** A security's page at its plainest: the way to its expert. */
function ExpertScreen() {
  const chat = { source: 'stock-detail', expertTitle: translate('assetsExpertStockDetail') } as const;
  return (
    <MemoryRouter>
      <button onClick={() => appStore.dispatch(assetsActions.injectInputDraft('估值高吗？'))}>draft</button>
      <AssetsChatBar {...chat} />
      <AssetsChatSheet />
    </MemoryRouter>
  );
}

mountScreen(<ExpertScreen />);

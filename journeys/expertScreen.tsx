import { useState } from 'react';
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

/** A page at its plainest: the way to its expert. */
function ExpertPage({ source, isActive }: { source: 'stock-detail' | 'holdings'; isActive: boolean }) {
  const titleKey = source === 'holdings' ? 'assetsExpertHoldings' : 'assetsExpertStockDetail';
  return (
    <div style={{ visibility: isActive ? 'visible' : 'hidden' }}>
      <AssetsChatBar source={source} expertTitle={translate(titleKey)} isActive={isActive} />
      <AssetsChatSheet isActive={isActive} />
    </div>
  );
}

/** The page of a security over that of the holdings. */
function ExpertScreen() {
  const [isStock, setStock] = useState(true);
  return (
    <MemoryRouter>
      <button onClick={() => setStock(!isStock)}>page</button>
      <button onClick={() => appStore.dispatch(assetsActions.injectInputDraft('估值高吗？'))}>draft</button>
      <button onClick={() => appStore.dispatch(assetsActions.triggerFileUpload())}>upload</button>
      <ExpertPage source="holdings" isActive={!isStock} />
      <ExpertPage source="stock-detail" isActive={isStock} />
    </MemoryRouter>
  );
}

mountScreen(<ExpertScreen />);

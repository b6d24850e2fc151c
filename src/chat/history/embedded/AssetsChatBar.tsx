import { useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { assetsActions, type AssetsState } from '~/chat/engine/store/assetsSlice';
import { Icon } from '~/ui/icons/Icon';
import './AssetsChatBar.css';
import type { EmbeddedSource } from './embeddedSources';

interface AssetsChatBarProps {
  source: EmbeddedSource;
  expertTitle: string;
  /** It stands at the end of the page instead of over it. */
  inFlow?: boolean;
}

/** The way to the expert of a market screen. */
export function AssetsChatBar({ source, expertTitle, inFlow = false }: AssetsChatBarProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const draft = useSelector(({ assets }: { assets: AssetsState }) => assets.inputDraft);
  const seen = useRef(draft?.token);
  const open = () => dispatch(assetsActions.openChatSheet({ source }));
  useEffect(() => {
    if (!draft || draft.token === seen.current) return;
    seen.current = draft.token;
    dispatch(assetsActions.openChatSheet({ source }));
  }, [draft, dispatch, source]);
  return (
    <div className={`assets-chat-bar ${inFlow ? 'is-in-flow' : ''}`.trim()}>
      <button type="button" className="assets-chat-bar__button" onClick={open}>
        <Icon name="robot" size={20} />
        <span className="assets-chat-bar__title">{expertTitle}</span>
        <span className="assets-chat-bar__hint">{t('assetsChatPlaceholderInput')}</span>
      </button>
    </div>
  );
}

import { useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { assetsActions, selectInputDraft } from '~/chat/engine/store/assetsSlice';
import { Icon } from '~/ui/icons/Icon';
import './AssetsChatBar.css';
import type { EmbeddedSource } from './conversation/embeddedSources';
import { HoldingsFilePicker } from './HoldingsFilePicker';

interface AssetsChatBarProps {
  source: EmbeddedSource;
  expertTitle: string;
  /** It stands at the end of the page instead of over it. */
  inFlow?: boolean;
  /** Of several pages on top of each other only the one in sight answers. */
  isActive?: boolean;
}

/** The way to the expert of a market or meeting screen. */
export function AssetsChatBar({ source, expertTitle, inFlow = false, isActive = true }: AssetsChatBarProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const draft = useSelector(selectInputDraft);
  const seen = useRef(draft);
  const open = () => dispatch(assetsActions.openChatSheet({ source }));
  // A question that the screen has prepared.
  useEffect(() => {
    if (draft === seen.current) return;
    seen.current = draft;
    if (draft && isActive) dispatch(assetsActions.openChatSheet({ source }));
  }, [draft, isActive, dispatch, source]);
  return (
    <div className={`orvex-assets-chat-bar ${inFlow ? 'is-in-flow' : ''}`.trim()}>
      <button type="button" className="orvex-assets-chat-bar__button" onClick={open}>
        <Icon name="robot" size={20} />
        <span className="orvex-assets-chat-bar__title">{expertTitle}</span>
        <span className="orvex-assets-chat-bar__hint">{t('assetsChatPlaceholderInput')}</span>
      </button>
      {source === 'holdings' && <HoldingsFilePicker isActive={isActive} />}
    </div>
  );
}

/*
 * Puts an expert's chat into a bottom sheet with a title and a button to collapse it. The parent
 * owns visibility: the button and the sheet only call onClose, and the parent answers by changing
 * visible. Without children the sheet shows the expert's AssetsChatView.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { AssetsChatView } from './AssetsChatView';
import { sourceInfo, type EmbeddedSource } from './conversation/embeddedSources';
import './ExpertSheet.css';
import { useEmbeddedChatSheet } from './pull/useEmbeddedChatSheet';

interface ExpertSheetProps {
  source: EmbeddedSource;
  visible: boolean;
  onClose: () => void;
  /** The chat, where it isn't the expert's only one. */
  children?: ReactNode;
}

/** The frame of an expert's chat: nearly a whole screen, pulled down to close. */
export function ExpertSheet({ source, visible, onClose, children }: ExpertSheetProps) {
  const { t } = useTranslation();
  const expertTitle = t(sourceInfo(source).titleKey);
  // The hook's ref belongs on the content element, and its reset runs through the sheet's
  // afterClose, not at the moment onClose is called.
  const { sheetRef, resetAfterClose } = useEmbeddedChatSheet({ visible, onClose });
  // Content stays mounted when closed, so visible is passed on as isActive to stop a hidden chat
  // from taking drafts. The key gives each source a fresh view.
  return (
    <BottomSheet
      title={expertTitle}
      visible={visible}
      onClose={onClose}
      afterClose={resetAfterClose}
      className="orvex-assets-chat-sheet"
      bodyClassName="orvex-assets-chat-sheet__body chat-sheet-swipe-body"
      panelClassName="orvex-assets-chat-sheet__panel"
      keepsContent
    >
      <div ref={sheetRef} className="orvex-assets-chat-sheet__content">
        <header className="orvex-assets-chat-sheet__header">
          <h2>{expertTitle}</h2>
          <IconButton
            icon="down"
            label={t('assetsConversationCollapse', { expert: expertTitle })}
            onClick={onClose}
          />
        </header>
        {children ?? <AssetsChatView key={source} source={source} mode="sheet" isActive={visible} />}
      </div>
    </BottomSheet>
  );
}

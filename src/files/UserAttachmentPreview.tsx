import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import type { AttachmentRecord } from '~/chat/engine/conversation/ChatAttachment';
import { StatusPanel } from '~/ui/StatusPanel';
import './UserAttachmentPreview.css';

interface UserAttachmentPreviewProps {
  info: AttachmentRecord;
  onClose: () => void;
}

/** Names a file that the user attached to a question. */
export function UserAttachmentPreview({ info, onClose }: UserAttachmentPreviewProps) {
  const { t } = useTranslation();
  return createPortal(
    <div className="user-attachment-preview" role="dialog" aria-modal="true">
      <StatusPanel
        title={info.name || info.fileName || info.docName || ''}
        text={t('sheet.unsupported')}
        actions={[{ label: t('sheet.close'), onClick: onClose, primary: true }]}
      />
    </div>,
    document.body,
  );
}

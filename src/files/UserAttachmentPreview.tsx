import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import type { AttachmentRecord } from '~/chat/engine/conversation/ChatAttachment';
import { useModal } from '~/ui/layer/useModal';
import { StatusPanel } from '~/ui/StatusPanel';
import './UserAttachmentPreview.css';

interface UserAttachmentPreviewProps {
  info: AttachmentRecord;
  onClose: () => void;
}

/** Names a file that the user attached to a question. */
export function UserAttachmentPreview({ info, onClose }: UserAttachmentPreviewProps) {
  const { t } = useTranslation();
  const name = info.name || info.fileName || info.docName || '';
  const modal = useModal({ label: name, onClose });
  return createPortal(
    <div {...modal} className="user-attachment-preview">
      <StatusPanel
        title={name}
        text={t('sheet.unsupported')}
        actions={[{ label: t('sheet.close'), onClick: onClose, primary: true }]}
      />
    </div>,
    document.body,
  );
}

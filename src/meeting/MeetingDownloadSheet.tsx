import { translate } from '~/i18n/translate';
import { Icon } from '~/ui/icons/Icon';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import type { SheetBodyProps } from '~/ui/sheet/sheetBodies';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { MeetingArcSpinner } from './MeetingArcSpinner';
import './MeetingDownloadSheet.css';

const FORMATS = [
  { format: 'docx', label: 'Word (.docx)' },
  { format: 'pdf', label: 'PDF (.pdf)' },
  { format: 'markdown', label: 'Markdown (.md)' },
] as const;

export type MeetingDownloadFormat = (typeof FORMATS)[number]['format'];

interface MeetingDownloadData {
  /** The format that is being made. */
  downloading?: MeetingDownloadFormat | '' | null;
}

/** Asks in which format the minutes of a meeting are to be saved. */
export function MeetingDownloadSheet({
  data: { downloading },
  visible,
  onClose,
  afterClose,
  onAction,
}: SheetBodyProps<MeetingDownloadData>) {
  const title = translate('meeting.action.downloadTitle');
  const cancel = () => {
    onAction({ name: 'meeting-download-cancel' });
    onClose();
  };
  return (
    <BottomSheet
      title={title}
      className="meeting-detail-download-popup"
      bodyClassName="meeting-detail-download-popup-body"
      panelClassName="meeting-detail-download-sheet"
      over="sheets"
      visible={visible}
      isBusy={Boolean(downloading)}
      onClose={cancel}
      afterClose={afterClose}
    >
      <SheetHeading
        title={title}
        closeLabel={translate('meeting.action.closeDownload')}
        onClose={cancel}
        handleClassName="meeting-detail-download-sheet__handle"
        rowClassName="meeting-detail-download-sheet__head"
      />
      {downloading && downloading !== 'markdown' && (
        <p className="meeting-detail-download-sheet__status" role="status">
          <MeetingArcSpinner />
          {translate('meeting.action.exporting', { format: downloading === 'docx' ? 'Word' : 'PDF' })}
        </p>
      )}
      <div className="meeting-detail-download-sheet__options">
        {FORMATS.map(({ format, label }) => (
          <button
            key={format}
            type="button"
            data-format={format}
            {...pressableWhen(!downloading, () =>
              onAction({ name: 'meeting-download', payload: { format } }),
            )}
          >
            <Icon
              name="file"
              size={24}
              className={`meeting-detail-download-sheet__file-icon meeting-detail-download-sheet__file-icon--${format}`}
            />
            {label}
          </button>
        ))}
      </div>
    </BottomSheet>
  );
}

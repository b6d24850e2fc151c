import { useEffect, useMemo, useRef, useState } from 'react';
import { saveAs } from '~/app/host/saveAs';
import { translate } from '~/i18n/translate';
import type { SheetAction } from '~/ui/sheet/SheetDescriptor';
import { showToast } from '~/ui/showToast';
import type { MeetingDownloadFormat } from '../../MeetingDownloadSheet';
import type { Meeting } from '../../records/Meeting';
import { unloadedMinutes } from '../../records/unloadedMinutes';
import { buildMinutesMarkdown } from '../export/buildMinutesMarkdown';
import { toMeetingFileName } from '../export/toMeetingFileName';

interface Wanted {
  markdown: string;
  format: MeetingDownloadFormat;
  title: string;
  signal: AbortSignal;
}

async function makeFile({
  markdown,
  format,
  title,
  signal,
}: Wanted): Promise<{ blob: Blob; fileName: string }> {
  const name = toMeetingFileName(`${title}-${translate('meeting.tab.minutes')}`);
  if (format === 'markdown') {
    const blob = new Blob([markdown], { type: 'text/markdown;charset=utf-8' });
    return { blob, fileName: `${name}.md` };
  }
  const { convertMinutesFile } = await import('../export/convertMinutesFile');
  return convertMinutesFile({ markdown, fileName: `${name}.${format}`, format, title, signal });
}

const isFormat = (format: unknown): format is MeetingDownloadFormat =>
  ['docx', 'pdf', 'markdown'].includes(String(format));

/** Saves a meeting's minutes as a file, in a format that a sheet asks for. */
export function useMinutesDownload(meeting: Meeting) {
  const markdown = useMemo(() => buildMinutesMarkdown(meeting), [meeting]);
  const [isOpen, setIsOpen] = useState(false);
  const [downloading, setDownloading] = useState<MeetingDownloadFormat | ''>('');
  const running = useRef<AbortController>(undefined);

  const cancel = () => {
    running.current?.abort();
    running.current = undefined;
    setDownloading('');
  };
  useEffect(() => () => running.current?.abort(), []);

  const download = async (format: MeetingDownloadFormat) => {
    if (running.current || !markdown) return;
    const run = new AbortController();
    running.current = run;
    setDownloading(format);
    try {
      const { signal } = run;
      const { blob, fileName } = await makeFile({
        markdown,
        format,
        title: meeting.title || 'meeting',
        signal,
      });
      if (signal.aborted) return;
      saveAs(blob, fileName);
      setIsOpen(false);
      void showToast(
        translate(`meeting.action.${unloadedMinutes(meeting) ? 'downloadedPart' : 'downloaded'}`),
      );
    } catch (error) {
      if (run.signal.aborted) return;
      console.error('Minutes could not be saved', error);
      void showToast(translate('meeting.action.downloadFailed'));
    } finally {
      if (running.current === run) {
        running.current = undefined;
        setDownloading('');
      }
    }
  };
  const close = () => {
    cancel();
    setIsOpen(false);
  };
  const descriptor = useMemo(
    () => ({ type: 'meeting-download', nativeVersion: 3, data: { downloading } }),
    [downloading],
  );
  return {
    isRunning: downloading !== '',
    open: () => {
      if (markdown) setIsOpen(true);
      else void showToast(translate('meeting.action.minutesPending'));
    },
    close,
    /** For `NativeSheet`. */
    sheet: {
      visible: isOpen,
      descriptor,
      onClose: close,
      onAction: ({ name, payload }: SheetAction) => {
        const { format } = Object(payload) as { format?: unknown };
        if (name === 'meeting-download' && isFormat(format)) void download(format);
        if (name === 'meeting-download-cancel') cancel();
      },
    },
  };
}

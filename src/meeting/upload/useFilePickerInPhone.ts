import { useEffect, useRef, useState } from 'react';
import { isFileInputChooserCapable } from '~/app/host/isFileInputChooserCapable';
import { hasHostMember } from '~/app/host/zlobject';
import { showToast } from '~/ui/showToast';
import { ownErrorText } from '../records/ownErrorText';
import { pickFileInPhone } from './pickFileInPhone';

/** The phone's own picker of files, for web views that open none: it sends them a long way round. */
export function useFilePickerInPhone(onPicked: (file: File) => void, { enabled = true } = {}) {
  /** A file was chosen and is on its way here. */
  const [isPicking, setPicking] = useState(false);
  /** The tap that counts: of a picker that is closed nobody hears. */
  const latest = useRef<AbortController>(undefined);
  const handOver = useRef(onPicked);
  useEffect(() => {
    handOver.current = onPicked;
  });
  useEffect(() => () => latest.current?.abort(), []);

  /** The phone may never tell how it ended: whatever is begun next goes before. */
  const endPicking = () => {
    latest.current?.abort();
    setPicking(false);
  };
  const pick = async () => {
    endPicking();
    latest.current = new AbortController();
    const { signal } = latest.current;
    try {
      const file = await pickFileInPhone({ signal, onChosen: () => setPicking(true) });
      if (!signal.aborted) handOver.current(file);
    } catch (error) {
      if (!signal.aborted)
        void showToast(ownErrorText(error, 'meeting.upload.invalidFile'), { duration: 1500 });
    }
    if (!signal.aborted) setPicking(false);
  };
  const isOffered = enabled && !isFileInputChooserCapable() && hasHostMember('showFilterOpenFilePicker');
  return { isPicking, endPicking, pickInPhone: isOffered ? pick : undefined };
}

import type { AddSheetSelection } from './AddSheetPanelsProps';
import { PageAddSheet, type PageAddSheetProps } from './PageAddSheet';
import { useAddSelection } from './useAddSelection';
import { type NativeSheetEnding, useNativeAddSheet } from './useNativeAddSheet';

/** Files, experts, skills and modes for the next question: in the host's own layer where it has one. */
export function ComposerAddSheet(props: Omit<PageAddSheetProps, 'remote'>) {
  const { visible, onDismiss, initialView, hideModeToggle, lockedExpertLabel, globalLoading } = props;
  const apply = useAddSelection(props, onDismiss);

  const end = (ending: NativeSheetEnding) => {
    if (ending.action === 'pick') {
      const pickers = {
        camera: props.openCameraPicker,
        image: props.openImagePicker,
        document: props.openDocumentPicker,
      };
      pickers[ending.name]({ fromNativeSheet: true });
      onDismiss('pick');
    } else if (ending.action === 'close' || !apply(ending.selection as AddSheetSelection)) {
      onDismiss('close');
    }
  };
  const isNative = useNativeAddSheet(
    // The host's layer knows nothing of a project's members.
    visible && !props.projectScope,
    { initialView, hideModeToggle, lockedExpertLabel, globalLoading },
    end,
  );
  return <PageAddSheet {...props} visible={visible && !isNative} />;
}

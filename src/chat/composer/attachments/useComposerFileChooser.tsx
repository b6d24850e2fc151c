import { type ChangeEvent, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { isFileInputChooserCapable } from '~/app/host/isFileInputChooserCapable';
import type { NativeFilePickers, NativePickerOptions, UploadOwner } from './nativeFilePickers';
import type { PickerKind } from './nativeUploads';

interface ChooserOptions extends NativePickerOptions {
  /** The add sheet is the host's own. */
  fromNativeSheet?: boolean;
}

/** Each opens a picker within the tap that calls it; false when none opened. */
export type FileOpeners = Record<
  'openDocumentPicker' | 'openImagePicker' | 'openCameraPicker',
  (options?: ChooserOptions) => boolean
>;

/** The tap was on the host's sheet: for the page there was none, and without one Android opens no input. */
const needsNativePicker = (kind: PickerKind, { fromNativeSheet }: ChooserOptions) =>
  !!fromNativeSheet && kind !== 'camera' && !!window.zlobject && /android/i.test(navigator.userAgent);

const INPUTS = {
  document: { multiple: true, label: 'SelectFile' },
  image: { multiple: true, accept: 'image/*', label: 'composer.chooseLocalImage' },
  camera: { accept: 'image/*', capture: 'environment', label: 'work.takePhoto' },
} as const;

const KINDS = Object.keys(INPUTS) as PickerKind[];

interface ComposerFileChooser {
  enabled?: boolean;
  disabled?: boolean;
  bridge: NativeFilePickers;
}

/** Opens the host's pickers, or the page's own where the web view can; draw `inputs` for those. */
export function useComposerFileChooser({ enabled = true, disabled = false, bridge }: ComposerFileChooser) {
  const { t } = useTranslation();
  const inputs = useRef<Partial<Record<PickerKind, HTMLInputElement | null>>>({});
  const owners = useRef<Partial<Record<PickerKind, UploadOwner>>>({});
  const isUsable = enabled && !disabled;

  function openNativePicker(kind: PickerKind, options: NativePickerOptions): boolean {
    // What was attached stays, as with the page's own inputs.
    const added = { ...options, preserveQueue: true };
    if (kind === 'camera') return bridge.openNativeCameraPicker(added);
    return kind === 'image' ? bridge.openNativeImagePicker(added) : bridge.openNativeDocumentPicker(added);
  }

  function openInput(kind: PickerKind): boolean {
    const input = inputs.current[kind];
    if (!input) return false;
    owners.current[kind] = bridge.captureUploadOwner();
    input.click();
    return true;
  }

  /** Synchronous: a browser opens a chooser only within the user's tap. */
  function open(kind: PickerKind, options: ChooserOptions = {}): boolean {
    if (!isUsable) return false;
    const asksHostFirst = needsNativePicker(kind, options);
    if (asksHostFirst && openNativePicker(kind, options)) return true;
    if (isFileInputChooserCapable() && openInput(kind)) return true;
    return (!asksHostFirst && openNativePicker(kind, options)) || openInput(kind);
  }

  function take(kind: PickerKind, { target }: ChangeEvent<HTMLInputElement>): void {
    const files = Array.from(target.files ?? []);
    // Else the same file could not be chosen again.
    target.value = '';
    const owner = owners.current[kind];
    delete owners.current[kind];
    if (!isUsable || !files.length || !owner || !bridge.isUploadOwnerCurrent(owner)) return;
    void bridge.uploadBrowserFiles(files);
  }

  return {
    inputs: KINDS.map((kind) => {
      const { label, ...attributes } = INPUTS[kind];
      return (
        <input
          key={kind}
          ref={(element) => {
            inputs.current[kind] = element;
          }}
          type="file"
          hidden
          {...attributes}
          aria-label={t(label)}
          onChange={(event) => take(kind, event)}
        />
      );
    }),
    openDocumentPicker: (options?: ChooserOptions) => open('document', options),
    openImagePicker: (options?: ChooserOptions) => open('image', options),
    openCameraPicker: () => open('camera'),
  };
}

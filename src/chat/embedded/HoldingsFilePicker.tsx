import { useEffect, useLayoutEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { attachmentsOf } from '~/chat/composer/attachments/attachmentsOf';
import { useComposerFileChooser } from '~/chat/composer/attachments/useComposerFileChooser';
import { useNativeFilePickers } from '~/chat/composer/attachments/useNativeFilePickers';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { assetsActions, selectFileUploadTrigger } from '~/chat/engine/store/assetsSlice';

/**
 * Lets the user hand his holdings to the expert as a file. The message box, which has a picker too, hasn't been loaded
 * yet, and a picker opens only within the tap.
 */
export function HoldingsFilePicker({ isActive }: { isActive: boolean }) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const store = useStore<ConversationState>();
  const bridge = useNativeFilePickers({ enabled: isActive });
  const { inputs, openDocumentPicker } = useComposerFileChooser({ bridge, enabled: isActive });
  const trigger = useSelector(selectFileUploadTrigger);
  const answered = useRef(trigger);
  /** How many files there were when the picker opened; null when none is open. */
  const before = useRef<number | null>(null);
  const fileCount = useSelector(({ a2a }: ConversationState) => attachmentsOf(a2a).length);

  useLayoutEffect(() => {
    if (trigger === answered.current) return;
    answered.current = trigger;
    if (openDocumentPicker()) before.current = attachmentsOf(store.getState().a2a).length;
  }, [trigger, openDocumentPicker, store]);
  useEffect(() => {
    if (before.current === null || fileCount <= before.current) return;
    before.current = null;
    dispatch(assetsActions.injectInputDraft(t('assetsHoldingsGuideUploadPrompt')));
  }, [fileCount, dispatch, t]);
  return inputs;
}

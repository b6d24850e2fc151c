import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { recordOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import { ActionSheet, type SheetChoice } from './ActionSheet';
import { canShowHostMenu, showHostMenu } from './hostMenu';
import { openNativeSheet } from './openNativeSheet';
import type { SheetDescriptor } from './SheetDescriptor';

/** Older applications in the host's layer don't know this sheet. */
const NATIVE_VERSION = 3;

interface WorkListActionSheetProps {
  visible?: boolean;
  title: string;
  actions: SheetChoice[];
  cancelText?: string;
  /** Called once, before a chosen action. */
  onClose: () => void;
}

type Form = 'native' | 'menu' | 'page';

const firstForm = (): Form =>
  (window.__orvexComposerPageVersion ?? 0) >= NATIVE_VERSION ? 'native' : canShowHostMenu() ? 'menu' : 'page';

/** What one can do with an entry of a list, a file or a project: shown by the host where it can, else by the page. */
export function WorkListActionSheet({
  visible = true,
  title,
  actions,
  cancelText = translate('work.cancel'),
  onClose,
}: WorkListActionSheetProps) {
  const [form, setForm] = useState(firstForm);
  const isEnded = useRef(false);

  const end = useEffectEvent((chosen?: unknown) => {
    if (isEnded.current) return;
    isEnded.current = true;
    onClose();
    const action = actions.find(({ id }) => id === chosen);
    if (action && !action.disabled) action.onSelect();
  });
  const describe = useEffectEvent((): SheetDescriptor => ({
    type: 'work-list-actions',
    title,
    presentation: 'compact',
    nativeVersion: NATIVE_VERSION,
    data: {
      cancelText,
      actions: actions.map(({ id, label, ariaLabel, title: hint, disabled = false, danger = false }) => ({
        id,
        label,
        ariaLabel,
        title: hint,
        disabled,
        danger,
      })),
    },
  }));

  useEffect(() => {
    if (!visible || form === 'page') return undefined;
    isEnded.current = false;
    const descriptor = describe();
    let isOver = false;
    if (form === 'menu') {
      const close = showHostMenu({ title, ...descriptor.data }, (chosen) => end(chosen));
      if (!close) setForm('page');
      return close;
    }
    const sheet = openNativeSheet(descriptor, {
      onAction(event) {
        if (isOver || event.action !== 'content-action') return;
        end(event.name === 'select' ? recordOf(event.payload).id : undefined);
      },
      onClose({ action }) {
        if (isOver) return;
        if (action === 'error') setForm('page');
        else end();
      },
    });
    if (!sheet) setForm('page');
    return () => {
      isOver = true;
      sheet?.close();
    };
  }, [visible, form, title]);

  if (form !== 'page') return null;
  return (
    <ActionSheet
      visible={visible}
      title={title}
      actions={actions}
      cancelText={cancelText}
      onClose={onClose}
    />
  );
}

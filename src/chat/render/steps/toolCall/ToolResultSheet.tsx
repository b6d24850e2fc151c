/*
 * Turns a tool call into a sheet descriptor and passes it to the native sheet, rebuilding it when
 * the call, the conversation or the language changes.
 */
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import type { ToolCallProps } from './ToolCallProps';
import { toolResultDescriptor } from './toolResultDescriptor';

interface ToolResultSheetProps {
  call: ToolCallProps;
  visible: boolean;
  onClose: () => void;
}

/** The result of a tool in a bottom sheet, which follows the call while it still changes. */
export function ToolResultSheet({ call, visible, onClose }: ToolResultSheetProps) {
  // Selects just the id, so other changes in the store don't redraw the sheet.
  const contextId = useSelector(({ a2a }: ConversationState) => a2a.contextId);
  const language = useAppLanguage();
  // `call` is the card's props object: opening or closing keeps it, while new props from the
  // parent build a new descriptor.
  const descriptor = useMemo(
    () => toolResultDescriptor(call, { contextId, language }),
    [call, contextId, language],
  );
  return <NativeSheet visible={visible} descriptor={descriptor} onClose={onClose} />;
}

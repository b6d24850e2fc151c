import { useState } from 'react';
import { SettingsChoiceSheet } from '~/chat/share/sheets/SettingsChoiceSheet';
import { textOf } from '~/app/base/records/read';
import { hasSheetPage, useSheetPage } from '~/ui/sheet/useSheetPage';

export interface SettingsChoiceDescriptor {
  title: string;
  options: { key: string; label: string }[];
  /** Key of the present choice. */
  value: string;
  cancelText: string;
}

interface SettingsChoiceProps {
  /** Nothing while nothing is to be chosen. */
  choice?: SettingsChoiceDescriptor;
  disabled: boolean;
  onSelect: (key: string) => void;
  onClose: () => void;
}

/** The phone shows the same sheet over its own controls, as the choice stood when it opened. */
function PhoneChoice({
  choice,
  onSelect,
  onClose,
}: Omit<SettingsChoiceProps, 'disabled'> & { choice: SettingsChoiceDescriptor }) {
  const state = { kind: 'settings-choice', ...choice };
  useSheetPage('orvexCreativeShare', state, ({ action, selection }) => {
    if (action === 'select') onSelect(textOf(selection));
    if (action === 'close') onClose();
  });
  return null;
}

/** One of a few values for a setting, chosen in a sheet. */
export function SettingsChoice({ choice, disabled, onSelect, onClose }: SettingsChoiceProps) {
  const [shown, setShown] = useState(choice);
  // It keeps its words on the way out.
  if (choice && choice !== shown) setShown(choice);
  const select = (key: string) => {
    if (choice?.options.some((option) => option.key === key)) onSelect(key);
  };
  if (hasSheetPage('orvexCreativeShare'))
    return choice ? (
      <PhoneChoice key={choice.title} choice={choice} onSelect={select} onClose={onClose} />
    ) : null;
  if (!shown) return null;
  return (
    <SettingsChoiceSheet
      {...shown}
      visible={!!choice}
      disabled={disabled}
      onSelect={select}
      onClose={onClose}
    />
  );
}

/*
 * Packs the index settings into a descriptor for NativeSheet, and turns the actions that come back
 * into a plain onSave call with codes.
 */
import { useMemo } from 'react';
import { listOf, recordOf } from '~/app/base/records/read';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import type { SheetAction } from '~/ui/sheet/SheetDescriptor';
import type { IndexSettings } from './MarketIndexSettingsSheet';

interface MarketIndexSettingsSheetHostProps extends IndexSettings {
  visible: boolean;
  onClose: () => void;
  onSave: (codes: string[]) => void;
}

/** The choice of indices, drawn by the host where it can. */
export function MarketIndexSettingsSheetHost({
  visible,
  onClose,
  selectedCodes,
  categories,
  maxCount,
  onSave,
}: MarketIndexSettingsSheetHostProps) {
  // Stays the same object until the selection, the catalogue or the maximum changes.
  const descriptor = useMemo(
    () => ({ type: 'market-index-settings', data: { selectedCodes, categories, maxCount } }),
    [selectedCodes, categories, maxCount],
  );
  // The payload is checked before use: another action, or codes that aren't an array, does
  // nothing. An empty array does pass, and saves an empty choice.
  const act = ({ name, payload }: SheetAction) => {
    const { codes } = recordOf(payload);
    if (name === 'save' && Array.isArray(codes)) onSave(listOf(codes).map(String));
  };
  return <NativeSheet visible={visible} descriptor={descriptor} onClose={onClose} onAction={act} />;
}

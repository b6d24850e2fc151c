import { useMemo } from 'react';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import {
  type PortfolioBuilderData,
  type PortfolioBuilderResult,
  readBuilderResult,
} from './PortfolioBuilder';

interface LauncherProps extends Required<PortfolioBuilderData> {
  visible: boolean;
  onClose: () => void;
  onConfirm: (result: PortfolioBuilderResult) => void;
}

/** Opens the builder, in the host's own sheet where it has them. */
export function HoldingsPortfolioBuilderLauncher({
  visible,
  mode,
  initialRows,
  nameDefault,
  cashDefault,
  submitting,
  onClose,
  onConfirm,
}: LauncherProps) {
  const descriptor = useMemo(
    () => ({
      type: 'holdings-portfolio-builder',
      avoidKeyboard: true,
      data: { mode, initialRows, nameDefault, cashDefault, submitting } satisfies PortfolioBuilderData,
    }),
    [mode, initialRows, nameDefault, cashDefault, submitting],
  );
  return (
    <NativeSheet
      visible={visible}
      descriptor={descriptor}
      onClose={onClose}
      onAction={({ name, payload }) => {
        if (name === 'confirm') onConfirm(readBuilderResult(payload));
      }}
    />
  );
}

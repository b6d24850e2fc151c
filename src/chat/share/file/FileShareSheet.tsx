import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { NativeSheet } from '~/ui/sheet/NativeSheet';

interface FileShareSheetProps {
  visible?: boolean;
  onClose: () => void;
  /** "" while it is being made. */
  shareUrl: string;
  fileName: string;
}

/** Sends the link to a shared file on. */
export function FileShareSheet({ visible = false, onClose, shareUrl, fileName }: FileShareSheetProps) {
  const { t } = useTranslation();
  const descriptor = useMemo(
    () => ({
      type: 'file-share',
      title: t('shareTo'),
      presentation: 'compact' as const,
      data: { shareUrl, fileName },
    }),
    [t, shareUrl, fileName],
  );
  return <NativeSheet visible={visible} descriptor={descriptor} onClose={onClose} />;
}

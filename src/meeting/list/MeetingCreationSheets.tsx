import { useAppLanguage } from '~/i18n/useAppLanguage';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { useMeetingSheets } from './useMeetingSheets';

const AiListenSheet = lazyComponent(() => import('../sheet/AiListenSheet').then((m) => m.AiListenSheet));
const RecordingUploadSheet = lazyComponent(() =>
  import('../upload/RecordingUploadSheet').then((m) => m.RecordingUploadSheet),
);

/** What makes a new meeting, where the phone has no sheet of its own for it. */
export function MeetingCreationSheets({ sheets }: { sheets: ReturnType<typeof useMeetingSheets> }) {
  const language = useAppLanguage();
  const { opened, closeSheet, showScope, tellAccepted, takeCreated } = sheets;
  return (
    <LazyPart onClose={closeSheet}>
      {opened === 'upload' && (
        <RecordingUploadSheet
          language={language}
          onClose={closeSheet}
          onAccepted={tellAccepted}
          onCreated={(...created) => takeCreated('upload', ...created)}
          onViewRecords={() => showScope('uploads')}
          onViewLinks={() => showScope('network')}
        />
      )}
      {opened === 'ai' && (
        <AiListenSheet
          language={language}
          onClose={closeSheet}
          onCreated={(...created) => takeCreated('ai', ...created)}
        />
      )}
    </LazyPart>
  );
}

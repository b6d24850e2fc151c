import { Suspense, useLayoutEffect } from 'react';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { RegisteredSheet } from '~/ui/sheet/RegisteredSheet';
import { ClientActionsSheet } from './ClientActionsSheet';
import { CreativeSharePopup } from './CreativeSharePopup';
import type { CreativeSheetRequest } from './CreativeSheetRequest';
import { SettingsChoiceSheet } from './SettingsChoiceSheet';
import { useSheetRequests } from './useSheetRequests';

interface BodyProps extends Pick<ReturnType<typeof useSheetRequests>, 'select' | 'hide' | 'sheet'> {
  request: CreativeSheetRequest;
}

function Body({ request, select, hide, sheet }: BodyProps) {
  switch (request.kind) {
    case 'client-actions': {
      const { name, client } = request;
      return (
        <ClientActionsSheet
          {...sheet}
          name={name}
          client={client}
          onChanged={() => select('client-updated')}
        />
      );
    }
    case 'settings-choice': {
      const choose = (key: string) => {
        select(key);
        hide();
      };
      return <SettingsChoiceSheet {...sheet} {...request} onSelect={choose} />;
    }
    case 'creative-share':
      return <CreativeSharePopup {...sheet} creative={request.creative} onShare={select} />;
    default:
      // They belong to other screens, too.
      return (
        <RegisteredSheet
          {...sheet}
          type={request.kind}
          data={request.data}
          onAction={({ name }) => name === 'created' && select('folder-created')}
        />
      );
  }
}

/** Runs in a web view of its own, which the host lays over another page's to show that page's sheets. */
export function CreativeSharePage() {
  const { request, sheet, ...answers } = useSheetRequests();
  const { onClose } = sheet;
  useLayoutEffect(() => {
    // The page underneath stays in sight.
    const { style } = document.body;
    style.background = 'transparent';
    return () => {
      style.background = '';
    };
  }, []);
  if (!request) return null;
  return (
    <ErrorCatcher key={request.requestId} fallback={() => null} onError={onClose}>
      <Suspense>
        <Body {...answers} request={request} sheet={sheet} />
      </Suspense>
    </ErrorCatcher>
  );
}

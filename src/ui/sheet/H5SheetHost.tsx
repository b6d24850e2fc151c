import { Suspense } from 'react';
import { translate } from '~/i18n/translate';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { findSheetBody } from './sheetBodies';
import type { SheetAction, SheetDescriptor } from './SheetDescriptor';
import { logContentFailure, SheetFrame, SheetStatus } from './SheetFrame';

interface H5SheetHostProps {
  visible: boolean;
  descriptor?: SheetDescriptor;
  onClose: () => void;
  afterClose?: () => void;
  onAction?: (action: SheetAction) => void;
}

const EMPTY: SheetDescriptor = { type: '' };
const ignoreAction = () => undefined;

/** Shows a sheet in the page itself. */
export function H5SheetHost({ descriptor = EMPTY, onAction = ignoreAction, ...sheet }: H5SheetHostProps) {
  const { type, title, data = {} } = descriptor;
  const body = findSheetBody(type);
  if (body?.hasOwnFrame) {
    const failed = (retry: () => void) => (
      <SheetFrame {...sheet} descriptor={descriptor} afterClose={retry}>
        <SheetStatus text={translate('sheet.failed')} />
      </SheetFrame>
    );
    return (
      <ErrorCatcher key={type} fallback={failed} onError={logContentFailure}>
        <Suspense>
          <body.Body {...sheet} data={data} title={title} onAction={onAction} />
        </Suspense>
      </ErrorCatcher>
    );
  }
  return (
    <SheetFrame {...sheet} descriptor={descriptor} framing={body?.framing}>
      {body ? (
        <body.Body {...data} onAction={onAction} />
      ) : (
        <SheetStatus text={translate('sheet.unsupported')} />
      )}
    </SheetFrame>
  );
}

import { listOf, recordOf, textOf } from '~/app/base/records/read';

/** A client as the page that lists him knows him. */
export interface SheetClient {
  remarkTargetId?: string;
  consultationRelationshipId?: string;
  remarkName?: string;
  originalName?: string;
  /** "UNBOUND" once the advisor has ended the service. */
  consultStatus?: string;
}

export interface SettingsOption {
  key: string;
  label: string;
}

/** What a screen wants to have shown in a page of the host's above it. */
export type CreativeSheetRequest = { requestId?: string } & (
  | { kind: 'creative-share'; creative: { name: string; description: string } }
  | { kind: 'client-actions'; name: string; client: SheetClient }
  | {
      kind: 'settings-choice';
      title: string;
      options: SettingsOption[];
      value: string;
      cancelText: string;
      disabled: boolean;
    }
  | { kind: 'files-create-folder' | 'share-statistics'; data: object }
);

/** Reads what the host has handed on. Whatever names none of the other sheets shares a creative. */
export function readSheetRequest(detail: unknown): CreativeSheetRequest {
  const fields = recordOf(detail);
  const { kind } = fields;
  const requestId = textOf(fields.requestId) || undefined;
  switch (kind) {
    case 'client-actions':
      return { requestId, kind, name: textOf(fields.name), client: recordOf(fields.client) };
    case 'settings-choice':
      return {
        requestId,
        kind,
        title: textOf(fields.title),
        options: listOf(fields.options).map((one) => {
          const { key, label } = recordOf(one);
          return { key: textOf(key), label: textOf(label) };
        }),
        value: textOf(fields.value),
        cancelText: textOf(fields.cancelText),
        disabled: fields.disabled === true,
      };
    case 'files-create-folder':
    case 'share-statistics':
      return { requestId, kind, data: fields };
    default: {
      const creative = { name: textOf(fields.name), description: textOf(fields.description) };
      return { requestId, kind: 'creative-share', creative };
    }
  }
}

import type { SessionMode } from '~/chat/engine/store/A2AState';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import type { SheetDescriptor } from '~/ui/sheet/SheetDescriptor';

interface SheetOption {
  id: string;
  label: string;
  ariaLabel?: string;
  title?: string;
  disabled?: boolean;
  danger?: boolean;
}

/** The composer of another page, as its add sheet needs to know it. */
export interface ComposerState {
  chatMode?: string;
  selectedSkills?: SelectedSkill[];
  activeSubAgent?: string | null;
  sessionMode?: SessionMode | null;
  initialView?: 'main' | 'mode';
  hideModeToggle?: boolean;
  lockedExpertLabel?: string;
  globalLoading?: boolean;
  hasHistory?: boolean;
  digitalHome?: boolean;
  hasAttachment?: boolean;
}

/** What a page wants to have shown in the host's own layer, and the name under which the host hands it on. */
export type ComposerPageRequest = { requestId?: string | number; menuId?: string } & (
  | { kind: 'h5-sheet'; descriptor: SheetDescriptor }
  | { kind: 'work-list-actions'; title: string; cancelText?: string; actions: SheetOption[] }
  | { kind: 'chat-share' | 'files-create-folder' | 'share-statistics' | 'profile-editor'; data: object }
  | ({ kind: 'composer-add' } & ComposerState)
);

const listOf = (value: unknown): SheetOption[] => (Array.isArray(value) ? (value as SheetOption[]) : []);
const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

const SHARE_WAYS = ['wechat', 'timeline', 'image'];

/** Reads what the host has handed on. Whatever names none of the other sheets is for the add sheet. */
export function readComposerPageRequest(detail: unknown): ComposerPageRequest {
  const fields = Object(detail) as Record<string, unknown> & { requestId?: string | number; menuId?: string };
  const { requestId, menuId, kind } = fields;
  const request = { requestId, menuId };
  switch (kind) {
    case 'h5-sheet':
      return { ...request, kind, descriptor: { type: '', ...Object(fields.descriptor) } };
    case 'chat-share':
      return {
        ...request,
        kind,
        data: {
          title: textOf(fields.title),
          conversationTitle: textOf(fields.conversationTitle),
          closeLabel: textOf(fields.closeLabel),
          options: listOf(fields.options).filter(({ id }) => SHARE_WAYS.includes(id)),
        },
      };
    case 'work-list-actions':
      return {
        ...request,
        kind,
        title: textOf(fields.title),
        cancelText: textOf(fields.cancelText) || undefined,
        actions: listOf(fields.actions),
      };
    case 'files-create-folder':
    case 'share-statistics':
    case 'profile-editor':
      return { ...request, kind, data: fields };
    default:
      return { ...(fields as ComposerState), ...request, kind: 'composer-add' };
  }
}

/** What the page tells of a request. The first three end it. */
export type ComposerPageReply =
  | { action: 'close' }
  | { action: 'select'; selection: unknown; profile?: unknown }
  | { action: 'pick'; name: 'camera' | 'image' | 'document' }
  | { action: 'ready' }
  | { action: 'content-action'; name: string; payload?: unknown }
  | { action: 'open-url'; url: string };

/*
 * Holds the one open sheet and brings together what can happen to it: events from the phone,
 * changes in the upload store, timers, and the page's own open and dispose. All of them share the
 * variable `open`, and they check it again after waiting or sending, since either can end the
 * sheet. Calls are answered through answerSheetCall, first to the sheet and then, as news, to the
 * page's screens. Each ending passes through forget before anybody is told.
 */
import { newStamp } from '~/app/base/records/newStamp';
import { recordOf } from '~/app/base/records/read';
import { resolveMeetingDateRange } from '../../records/meetingDateHelpers';
import { asText } from '../../records/rowValues';
import type { FromOwner } from '../MeetingSheetMessage';
import {
  isFallbackReason,
  type MeetingSheetKind,
  type MeetingSheetNews,
  tellMeetingSheetResult,
} from '../meetingSheetResults';
import type { NativeSheetOptions } from '../openNativeMeetingSheet';
import {
  answerSheetCall,
  type OwnedSheet,
  SHEET_EXPIRED,
  type SheetServices,
  snapshotForSheet,
} from './answerSheetCall';

interface OwnerServices extends SheetServices {
  /** Throws where the phone takes no messages. */
  send: (message: FromOwner) => void;
}

interface OpenSheet extends OwnedSheet {
  /** The phone was asked for it. */
  isReady: boolean;
  /** Uploads that the page's screens have heard of. */
  acceptedRevision: number;
  /** Calls that were taken: each counts once. */
  calls: Set<string>;
  sessionTimer?: ReturnType<typeof setInterval>;
  /** The upload's dock comes back. */
  release?: () => void;
}

/** A sheet that hasn't called by then won't come. */
const LOAD_LIMIT_MS = 30_000;
const SESSION_CHECK_MS = 1000;

/**
 * Serves the sheets that the phone shows for this page, one at a time: answers their calls, tells them how the upload
 * stands, and tells the page's screens what has come of them.
 */
export function createMeetingSheetOwner({ send, ...services }: OwnerServices) {
  const { store, getSession } = services;
  let open: OpenSheet | undefined;

  // Compares the object and not its id, so a call left over from an earlier sheet doesn't count
  // for a later one with the same id.
  const isCurrent = (sheet: OpenSheet) => sheet === open && getSession() === sheet.owner;

  const tell = ({ kind, origin, requestId }: OpenSheet, news: MeetingSheetNews) =>
    tellMeetingSheetResult({ ...news, kind, origin, requestId });

  /** What follows finds no open sheet any more. */
  function forget(): OpenSheet | undefined {
    const sheet = open;
    // Emptied before the release and before any news, so code that these set off can't end the
    // same sheet twice. A second forget returns undefined.
    open = undefined;
    clearTimeout(sheet?.loadTimer);
    clearInterval(sheet?.sessionTimer);
    sheet?.release?.();
    return sheet;
  }

  // Takes the open sheet unless close has already done so and passes it in.
  function finish(reason: string, sheet = forget()): void {
    if (!sheet) return;
    tell(sheet, { action: 'closed', reason });
    // A "load-timeout" is thus heard as "closed" and then as "fallback".
    if (isFallbackReason(reason)) tell(sheet, { action: 'fallback' });
  }

  function close(reason: string): void {
    const sheet = forget();
    if (!sheet) return;
    try {
      // Uses send directly: post would call close again on a failure.
      send({ action: 'close', requestId: sheet.requestId });
    } catch {
      // There is nothing left to close.
    }
    finish(reason, sheet);
  }

  function checkSession(): void {
    if (!open || isCurrent(open)) return;
    // Before the store follows the new session, so whatever it then announces finds no open sheet
    // to be pushed to.
    close('session-changed');
    store.syncSession();
  }

  // On false the sheet has already been closed and the caller must stop.
  function post(message: FromOwner): boolean {
    try {
      send(message);
      return true;
    } catch {
      close('unavailable');
      return false;
    }
  }

  function push(): void {
    const sheet = open;
    // Until the "open" message is out, store changes are held back; open pushes the first snapshot
    // itself.
    if (!sheet?.isReady || !isCurrent(sheet)) return;
    const { requestId, kind, acceptedRevision } = sheet;
    if (!post({ action: 'snapshot', requestId, snapshot: snapshotForSheet(store) })) return;
    const accepted = store.getSnapshot().acceptedRevision;
    if (kind !== 'upload' || accepted <= acceptedRevision) return;
    // Noted before it is told, so a push that the news sets off doesn't repeat it. A sheet opened
    // at revision 2 tells once when the store reaches 3 and stays quiet until 4.
    sheet.acceptedRevision = accepted;
    tell(sheet, { action: 'accepted' });
  }

  async function hearCall(event: Event): Promise<void> {
    const sheet = open;
    const { requestId, rpcId, method, payload } = recordOf((event as CustomEvent<unknown>).detail);
    if (!sheet || requestId !== sheet.requestId || typeof rpcId !== 'string') return;
    // Checks only that the sheet is still open, not who is signed in, so that the expiry message
    // below can still get out.
    const reply = (answer: { ok: true; result: unknown } | { ok: false; error: { message: string } }) =>
      sheet === open && post({ action: 'owner-reply', requestId: sheet.requestId, rpcId, ...answer });
    // The timer looks once a second; a call that comes in between is caught here.
    if (!isCurrent(sheet)) {
      store.syncSession();
      reply({ ok: false, error: { message: SHEET_EXPIRED } });
      return;
    }
    // A repeated message is dropped without an answer, as the first one gives it.
    if (sheet.calls.has(rpcId)) return;
    sheet.calls.add(rpcId);
    const call = {
      sheet,
      method: asText(method),
      payload: recordOf(payload),
      isCurrent: () => isCurrent(sheet),
    };
    try {
      const { result, news } = await answerSheetCall(call, services);
      // The screens hear the news only if the reply went out, and the user is checked again
      // because the call may have taken long.
      if (reply({ ok: true, result }) && news && isCurrent(sheet)) tell(sheet, news);
    } catch (error) {
      reply({ ok: false, error: { message: asText(recordOf(error).message) || SHEET_EXPIRED } });
    }
  }

  // The phone has closed the sheet itself, so no "close" is sent back.
  function hearClosed(event: Event): void {
    const { requestId, reason } = recordOf((event as CustomEvent<unknown>).detail);
    if (open && requestId === open.requestId) finish(asText(reason));
  }

  const listeners = {
    'orvex:meeting-sheet-action': (event: Event) => void hearCall(event),
    'orvex:meeting-sheet-closed': hearClosed,
  };
  for (const [name, hear] of Object.entries(listeners)) window.addEventListener(name, hear);
  const unsubscribe = store.subscribe(push);

  return {
    /** Does nothing while another sheet is open. */
    open(kind: MeetingSheetKind, options: NativeSheetOptions & { requestId?: string } = {}): void {
      if (open) return;
      const { requestId = newStamp(), language = 'zh-CN', origin = 'meeting', uploadOnly = false } = options;
      // Comes first, so that the owner and the accepted revision below are read after the store
      // has caught up with the session.
      store.syncSession();
      const sheet: OpenSheet = {
        requestId,
        kind,
        language,
        origin,
        owner: getSession(),
        isReady: false,
        acceptedRevision: store.getSnapshot().acceptedRevision,
        calls: new Set(),
        files: new Set(),
        loadTimer: setTimeout(() => close('load-timeout'), LOAD_LIMIT_MS),
        sessionTimer: setInterval(checkSession, SESSION_CHECK_MS),
      };
      // Set before the upload is attached and the message sent: if sending fails, close finds the
      // sheet and undoes its timers and release.
      open = sheet;
      if (kind === 'upload') sheet.release = store.attachSheet();
      // False for the other kinds, and spreading false adds no fields to the message.
      const range = kind === 'date' && resolveMeetingDateRange(options.startDate, options.endDate);
      if (!post({ action: 'open', requestId, kind, language, uploadOnly, ...range })) return;
      sheet.isReady = true;
      checkSession();
      push();
    },
    dispose(): void {
      // Ends an open sheet first, which also stops its timers, and then takes the listeners away.
      finish('owner-disposed');
      unsubscribe();
      for (const [name, hear] of Object.entries(listeners)) window.removeEventListener(name, hear);
    },
  };
}

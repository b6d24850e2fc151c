/*
 * Draws the sheet that the host asks for and reports back what the user does in it.
 * `useComposerPage` holds the current request and `Body` picks the sheet by its kind; the sheet's
 * callbacks become replies, which are refused once the request has ended. Articles and web links
 * in an h5 sheet aren't followed here but handed to the host. A sheet that fails to render is
 * closed like one that the user dismisses.
 */
import { type MouseEvent, Suspense, useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { useSelector } from 'react-redux';
import { OPEN_NEWS_EVENT } from '~/app/base/links/newsLink';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { RegisteredSheet } from '~/ui/sheet/RegisteredSheet';
import type { SheetAction, SheetToast } from '~/ui/sheet/SheetDescriptor';
import { showToast } from '~/ui/showToast';
import type { ComposerPageReply, ComposerPageRequest } from './ComposerPageRequest';
import { useComposerPage } from './useComposerPage';

/**
 * Loaded at first use, since a request shows just one of these kinds.
 */
const PageAddSheet = lazyComponent(() => import('../addSheet/PageAddSheet').then((m) => m.PageAddSheet));
const H5SheetHost = lazyComponent(() => import('~/ui/sheet/H5SheetHost').then((m) => m.H5SheetHost));
const ActionSheet = lazyComponent(() => import('~/ui/sheet/ActionSheet').then((m) => m.ActionSheet));
const CitationSheet = lazyComponent(() =>
  import('~/chat/render/text/sources/CitationSheet').then((m) => m.CitationSheet),
);

/**
 * Lets `id`, `text` and `icon` be read as undefined where a request has no toast.
 */
const NO_TOAST: Partial<SheetToast> = {};

interface BodyProps<Kind> {
  request: Extract<ComposerPageRequest, { kind: Kind }>;
  sheet: { visible: boolean; onClose: () => void; afterClose: () => void };
  /**
   * False when the request has ended or another has taken its place; nothing is posted then.
   */
  reply: (answer: ComposerPageReply) => boolean;
}

function AddSheet({ request, sheet, reply }: BodyProps<'composer-add'>) {
  // A pick ends the request, so the sheet is hidden along with the reply.
  const pick = (name: 'camera' | 'image' | 'document') => () => reply({ action: 'pick', name });
  return (
    <PageAddSheet
      visible={sheet.visible}
      onDismiss={sheet.onClose}
      afterClose={sheet.afterClose}
      initialView={request.initialView}
      hideModeToggle={request.hideModeToggle}
      lockedExpertLabel={request.lockedExpertLabel}
      globalLoading={request.globalLoading}
      remote={{
        hasHistory: !!request.hasHistory,
        hasAttachment: !!request.hasAttachment,
        digitalHome: !!request.digitalHome,
        // Hands back whether the choice still counted.
        select: (selection) => reply({ action: 'select', selection }),
      }}
      openCameraPicker={pick('camera')}
      openImagePicker={pick('image')}
      openDocumentPicker={pick('document')}
    />
  );
}

const closeCitation = () => void appStore.dispatch(a2aActions.setShowPopData({ isShowPop: false }));

/** What a source marker in the sheet's file leads to lies above the sheet, and goes with it. */
function CitationAbove() {
  const isOpen = useSelector(({ a2a }: ConversationState) => a2a.popSuggestData.isShowPop);
  // Runs when the sheet is hidden or replaced. Without it the flag would stay set in the store,
  // and the next h5 sheet would open with a citation above it.
  useEffect(() => closeCitation, []);
  return <LazyPart onClose={closeCitation}>{isOpen && <CitationSheet />}</LazyPart>;
}

function Body({ request, sheet, reply }: BodyProps<ComposerPageRequest['kind']>) {
  const { kind, menuId } = request;
  // Kind and menu id travel within the selection, too: `{ kind: 'work-list-actions', menuId: 'm1',
  // actionId: 'open' }`.
  const select = (actionId: string) =>
    void reply({ action: 'select', selection: { kind, menuId, actionId } });
  // Turns the actions of registered sheets into replies. All three become a "select" and so end
  // the request; other names are ignored.
  const answer = ({ name, payload }: SheetAction) => {
    if (name === 'select') select(String(payload));
    if (name === 'created') reply({ action: 'select', selection: 'folder-created' });
    if (name === 'saved') reply({ action: 'select', selection: 'profile-updated', profile: payload });
  };
  switch (request.kind) {
    case 'h5-sheet':
      return (
        <>
          <H5SheetHost
            {...sheet}
            descriptor={request.descriptor}
            onAction={({ name, payload }) => reply({ action: 'content-action', name, payload })}
          />
          {sheet.visible && <CitationAbove />}
        </>
      );
    case 'work-list-actions':
      return (
        <ActionSheet
          {...sheet}
          title={request.title}
          cancelText={request.cancelText}
          actions={request.actions.map((action) => ({ ...action, onSelect: () => select(action.id) }))}
        />
      );
    case 'composer-add':
      return <AddSheet request={request} sheet={sheet} reply={reply} />;
    default:
      // Sheets of other screens, known by their kind alone.
      return <RegisteredSheet {...sheet} type={kind} data={request.data} onAction={answer} />;
  }
}

/** Runs in a web view of its own, which the host lays over another page's to show that page's sheets. */
export function NativeComposerAddPage() {
  const { request, openCount, isVisible, reply, close, afterClose } = useComposerPage();

  // A layout effect runs before the browser paints, so the body's own background doesn't flash up
  // first.
  useLayoutEffect(() => {
    // The page underneath stays in sight.
    const { style } = document.body;
    style.background = 'transparent';
    return () => {
      style.background = '';
    };
  }, []);

  const { id, text, icon } = (request?.kind === 'h5-sheet' && request.descriptor.toast) || NO_TOAST;
  // Depends on the single fields, not on the request: an update that brings the same toast again
  // shows nothing, while a new `id` shows the same text once more.
  useEffect(() => {
    if (id && text) void showToast(text, { icon });
  }, [id, text, icon]);

  /** Articles open in the page underneath, once the sheet has gone: here one would take the sheet's place. */
  const handOnNews = useEffectEvent((event: Event) => {
    // For other kinds the event stays uncancelled and nothing is sent.
    if (request?.kind !== 'h5-sheet') return;
    event.preventDefault();
    const { path } = (event as CustomEvent<{ path: string }>).detail;
    // Takes X, decoded, from "/news/original?url=X". A question mark within X has to come encoded,
    // since `split` would cut the address off there.
    const url = new URLSearchParams(path.split('?')[1]).get('url');
    // Goes out before `close()`: this reply leaves the request open, whereas after "close" any
    // further one would be refused.
    reply({ action: 'content-action', name: 'open-news', payload: { url } });
    close();
  });
  // Attached once; the effect event still sees the request of the latest render.
  useEffect(() => {
    const listener = (event: Event) => handOnNews(event);
    window.addEventListener(OPEN_NEWS_EVENT, listener);
    return () => window.removeEventListener(OPEN_NEWS_EVENT, listener);
  }, []);

  // Nothing is drawn before the first opening or after the host has hidden the page.
  if (!request || !openCount) return null;
  const openLink = (event: MouseEvent) => {
    // React hands events on along the component tree, through portals too, so links are caught
    // even where a sheet draws itself elsewhere in the document.
    const link = (event.target as Element).closest<HTMLAnchorElement>('a[href^="http"]');
    if (!link || request.kind !== 'h5-sheet') return;
    // It would take the place of the sheet.
    event.preventDefault();
    // Doesn't end the request: the sheet stays open.
    reply({ action: 'open-url', url: link.href });
  };
  // The key mounts everything afresh for each opening, so neither a sheet's state nor a caught
  // error lasts into the next request. An update keeps the count and thus the sheet's state.
  return (
    <div key={openCount} onClickCapture={openLink}>
      <ErrorCatcher fallback={() => null} onError={close}>
        <Suspense>
          <Body request={request} reply={reply} sheet={{ visible: isVisible, onClose: close, afterClose }} />
        </Suspense>
      </ErrorCatcher>
    </div>
  );
}

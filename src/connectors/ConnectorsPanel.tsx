/*
 * Lists the connectors and drives what can be done with one: connecting through a form or an
 * authorization, enabling, disabling, revoking, and starting a chat with it. A press on a row
 * leads to connect() while the connector is available, otherwise to a sheet whose choices go
 * through operate() or tryInChat(). `busyId` and `auth.active` together lock the rows, so both
 * have to be asked. refresh() loads the list again and raises `revision`, which the media section
 * follows.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { openChatWithHandoff } from '~/chat/engine/conversation/assistantHandoff';
import { startNewSession } from '~/chat/session/startNewSession';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { confirm } from '~/ui/confirm';
import { Button } from '~/ui/controls/Button';
import { SearchField } from '~/ui/controls/SearchField';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { ActionSheet, type SheetChoice } from '~/ui/sheet/ActionSheet';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { useReturn } from '~/ui/useReturn';
import type { Connector } from './Connector';
import { ConnectorCredentialForm } from './ConnectorCredentialForm';
import {
  connectorChatPrompt,
  connectorDisplayName,
  connectorStatus,
  isFeishuCustomOAuth,
  pickConnectorText,
} from './connectorHelpers';
import { ConnectorList } from './ConnectorList';
import { ConnectorRow } from './ConnectorRow';
import { connectorsApi } from './connectorsApi';
import './ConnectorsPanel.css';
import { MediaChannelsSection } from './MediaChannelsSection';
import { useConnectorAuth } from './useConnectorAuth';

/**
 * 'connected' leaves out the media section, 'media' leaves out the connector list, and 'all' draws
 * both.
 */
export type ConnectorFilter = 'all' | 'connected' | 'media';

/**
 * These names are used as they are to pick the method of connectorsApi and, for the choices in the
 * sheet, the translation key; renaming one means changing all of these.
 */
type Operation = 'credential' | 'enable' | 'disable' | 'revoke';

/** The user's sources outside: found, connected, and put to use in the chat. */
export function ConnectorsPanel({ filter = 'all' }: { filter?: ConnectorFilter }) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const locale = useAppLanguage();
  // `text` is what stands in the search field, `keyword` what is searched for. Only the second
  // goes into the load key and to the media section, so typing alone starts no search.
  const [text, setText] = useState('');
  const [keyword, setKeyword] = useState('');
  const [revision, setRevision] = useState(0);
  const [formTarget, setFormTarget] = useState<Connector>();
  // Kept when the sheet closes, as `isSheetOpen` alone hides it; title and choices thus don't go
  // blank on the way out. It is the connector as it was when pressed, and a refresh doesn't
  // replace it.
  const [sheetTarget, setSheetTarget] = useState<Connector>();
  const [isSheetOpen, setIsSheetOpen] = useState(false);
  // The key carries the keyword that the loader uses, so each search has a key of its own. With
  // the media filter the key is false, since that view draws nothing from this list.
  const list = useLoad(filter !== 'media' && `connectors ${keyword}`, () => connectorsApi.list(keyword));
  const refresh = () => {
    list.retry();
    setRevision((count) => count + 1);
  };
  useReturn(refresh);
  const auth = useConnectorAuth(refresh);
  // Typed text and keyword are cleared together; otherwise the field would show one search and the
  // list another.
  const { busyId, run } = useBusyAction(() => {
    setFormTarget(undefined);
    setIsSheetOpen(false);
    setText('');
    setKeyword('');
  });
  const isBusy = busyId !== null || !!auth.active;

  const connect = (connector: Connector) => {
    if (isBusy) return;
    const { fields, intro } = connector.display?.authForm ?? {};
    // An intro alone is reason enough for a form: the user reads it and submits without filling in
    // anything. Only with neither fields nor intro does the authorization start at once, except
    // for the custom Feishu case, which goes there even if a form is described.
    const hasForm = !!fields?.length || !!pickConnectorText(intro, locale);
    if (hasForm && !isFeishuCustomOAuth(connector)) setFormTarget(connector);
    else void auth.start(connector);
  };
  const operate = (connector: Connector, operation: Operation, values: Record<string, string> = {}) => {
    if (auth.active) return;
    const name = connectorDisplayName(connector, locale);
    const { connectorCode: code } = connector;
    const askFirst = () =>
      confirm({
        title: t('connectors.revoke.title'),
        content: t('connectors.revoke.description', { name }),
        confirmText: t('connectors.action.revoke'),
        cancelText: t('connectors.mobile.cancel'),
        isDangerous: true,
      });
    // The connector code serves as the id of the action, and the row with that code shows itself
    // as busy. `values` is filled by the credential form only; the choices in the sheet pass the
    // empty default.
    void run(code, () => connectorsApi[operation](code, values), {
      confirm: operation === 'revoke' ? askFirst : undefined,
      tell: () => void showToast(t('connectors.toast.operation-success'), { icon: 'success' }),
      // The form closes on success. onError doesn't touch it, so what was typed is still there for
      // another try.
      onSuccess: () => {
        setFormTarget(undefined);
        refresh();
      },
      onError: () => void showToast(t('connectors.toast.operation-failed'), { icon: 'fail' }),
    });
  };
  const tryInChat = (connector: Connector) => {
    const name = connectorDisplayName(connector, locale);
    // The prompt is put together first and handed to the new session, and only then is the chat
    // opened; the path itself doesn't carry it.
    const pendingPrompt = connectorChatPrompt(connector, name, locale, t('connectors.chat.default-prompt'));
    startNewSession({ targetChatMode: FLOW_TYPE_MAP.AGENT, pendingPrompt });
    openChatWithHandoff({ path: '/zoltGPT/true?focus=1', navigate: (path) => void navigate(path) });
  };

  const choicesFor = (connector: Connector): SheetChoice[] => {
    const choice = (id: Operation) => ({
      id,
      label: t(`connectors.action.${id}`),
      danger: id === 'revoke',
      onSelect: () => operate(connector, id),
    });
    const use = { id: 'try', label: t('connectors.action.try'), onSelect: () => tryInChat(connector) };
    // An enabled connector gets try, disable and revoke; a disabled one gets enable and revoke, so
    // it has to be enabled before a chat can be started from here.
    const isEnabled = connectorStatus(connector) === 'enabled';
    return [...(isEnabled ? [use, choice('disable')] : [choice('enable')]), choice('revoke')];
  };

  // Disabled connectors stay under 'connected', as they are still linked to the user. Until the
  // list has loaded there are no rows, and LoadState takes their place.
  const rows = (list.data ?? []).filter(
    (connector) => filter !== 'connected' || connectorStatus(connector) !== 'available',
  );
  // A keyword outranks the filter: with 'connected' chosen and a search that finds nothing, the
  // hint is about the search and not about having no connectors.
  const nothing = keyword
    ? 'connectors.mobile.newSearch'
    : filter === 'connected'
      ? 'connectors.section.connected-empty'
      : 'connectors.mobile.empty';
  // An authorization that can be taken up again. The resume button shows only while none is
  // active, and passes `pending` back to auth.start along with a connector made of nothing but its
  // code.
  const { pending } = auth;
  return (
    <div className="connectors-panel">
      <SearchField
        label={t('connectors.mobile.search')}
        value={text}
        onChange={setText}
        onSearch={setKeyword}
      />
      <p className="connectors-panel__intro">{t('connectors.page.subtitle')}</p>
      {(auth.active || pending) && (
        <div className="connectors-panel__notice" role="status">
          <p>{t(auth.active ? 'connectors.mobile.authorizing' : 'connectors.mobile.authResume')}</p>
          {!auth.active && pending && (
            <Button
              isSmall
              kind="filled"
              onClick={() => void auth.start({ connectorCode: pending.connectorCode }, pending)}
            >
              {t('connectors.mobile.resume')}
            </Button>
          )}
          <Button isSmall onClick={auth.cancel}>
            {t('connectors.mobile.cancel')}
          </Button>
        </div>
      )}
      {filter !== 'media' && (
        <>
          {(!rows.length || list.status === 'failed') && (
            <LoadState
              of={list}
              waiting={t('connectors.mobile.loading')}
              failed={t('connectors.toast.operation-failed')}
              empty={t(nothing)}
            />
          )}
          {rows.length > 0 && (
            <ConnectorList>
              {rows.map((connector) => {
                // An available connector shows no status text, since its connect button says
                // enough; a disabled one is shown muted.
                const status = connectorStatus(connector);
                const isFree = status === 'available';
                const { connectorCode, display } = connector;
                return (
                  <ConnectorRow
                    key={connectorCode}
                    name={connectorDisplayName(connector, locale)}
                    description={pickConnectorText(display?.identity?.description, locale)}
                    icon={display?.identity?.iconUrl ?? ''}
                    status={isFree ? '' : t(`connectors.status.${status}`)}
                    muted={status === 'disabled'}
                    busy={[busyId, auth.active].includes(connectorCode)}
                    disabled={isBusy}
                    actionLabel={t(isFree ? 'connectors.action.connect' : 'connectors.action.manage')}
                    onAction={() => {
                      // The target is set along with the opening, so the sheet is drawn with this
                      // connector's choices and not those of the one pressed before.
                      if (isFree) return connect(connector);
                      setSheetTarget(connector);
                      return setIsSheetOpen(true);
                    }}
                  />
                );
              })}
            </ConnectorList>
          )}
        </>
      )}
      {filter !== 'connected' && <MediaChannelsSection keyword={keyword} revision={revision} />}
      {formTarget && (
        <ConnectorCredentialForm
          key={formTarget.connectorCode}
          connector={formTarget}
          locale={locale}
          busy={busyId !== null}
          onClose={() => setFormTarget(undefined)}
          onSubmit={(values) => operate(formTarget, 'credential', values)}
        />
      )}
      <ActionSheet
        visible={isSheetOpen}
        title={sheetTarget ? connectorDisplayName(sheetTarget, locale) : ''}
        actions={sheetTarget ? choicesFor(sheetTarget) : []}
        cancelText={t('connectors.mobile.cancel')}
        onClose={() => setIsSheetOpen(false)}
      />
    </div>
  );
}

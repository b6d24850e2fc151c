import { type Fields, isRecord, recordOf, textFieldsOf } from '~/app/base/records/read';
import { callService, ServiceError } from '~/app/net/callService';
import { requestOther } from '~/app/net/requestLayer';
import { isSessionError } from '~/app/net/sessionRecovery';
import { withTimeLimit } from '~/app/net/withTimeLimit';

/** In each record, a text that the service leaves out is empty. */
type Texts<Names extends readonly string[]> = Record<Names[number], string>;

const BOT_TEXTS = [
  /** bound, disconnected, unbound or failed */
  'bindStatus',
  /**
   * provisioning, starting, waiting_qrcode, waiting_scan, applying_credentials or waiting_runtime_ready while a binding
   * is in progress; restarting, bound, disconnected, failed or unbound
   */
  'uiState',
  /** The user's instance in the cloud. */
  'instanceId',
  /** Set while the cloud service restarts. */
  'activeRestartSessionId',
  /** Why it is restarting or has failed. */
  'message',
  // The version has had many names.
  'runtimeVersion',
  'runtime_version',
  'serviceVersion',
  'service_version',
  'currentVersion',
  'current_version',
  'version',
] as const;

/** The user's bot, which answers in WeChat. */
export interface WxBot extends Texts<typeof BOT_TEXTS> {
  isLatestVersion?: boolean;
  versionUpToDate?: boolean;
}

const BIND_SESSION_TEXTS = [
  'sessionId',
  'uiState',
  'bindStatus',
  'step',
  'message',
  'qrcode',
  'qrUrl',
] as const;
/** One attempt to bind. `qrcode` is the token of the code that encodes `qrUrl`. */
export type WxBindSession = Texts<typeof BIND_SESSION_TEXTS>;

const QR_CODE_TEXTS = ['qrcode', 'url', 'qrUrl'] as const;
/** `url` is the link that the code encodes, else `qrUrl`. */
export type WxQrCode = Texts<typeof QR_CODE_TEXTS>;

const QR_STATUS_TEXTS = ['qrStatus', 'step'] as const;
/** The status is expired, confirmed or, spelled like this, scaned; the step "scanned" tells the same as the last. */
export type WxQrStatus = Texts<typeof QR_STATUS_TEXTS>;

/** A restart that has begun. */
const RESTART_START_TEXTS = ['restartSessionId', 'message'] as const;

const RESTART_SESSION_TEXTS = ['status', 'step', 'message'] as const;
/** Anything but completed and failed means that it is still running. */
export type WxRestartSession = Texts<typeof RESTART_SESSION_TEXTS>;

/** All that the service tells, and these under one name each. */
export interface WxServiceUpgradeStatus extends Fields {
  status: string;
  currentVersion: string;
  latestVersion: string;
  restartSessionId: string;
  /** What is new, parted by line breaks or semicolons. */
  summary: string;
  latestVersionResolved: boolean;
  forceUpgrade: boolean;
}

const flagOf = (value: unknown) => (typeof value === 'boolean' ? value : undefined);

function botOf(reply: unknown): WxBot | null {
  if (!isRecord(reply)) return null;
  const { isLatestVersion, versionUpToDate } = reply;
  return {
    ...textFieldsOf(reply, ...BOT_TEXTS),
    isLatestVersion: flagOf(isLatestVersion),
    versionUpToDate: flagOf(versionUpToDate),
  };
}

export function normalizeUpgradeStatus(reply: unknown): WxServiceUpgradeStatus | null {
  const { data } = recordOf(reply);
  const source = isRecord(data) ? data : reply;
  if (!isRecord(source)) return null;
  const first = (...names: string[]) => String(names.map((name) => source[name]).find(Boolean) ?? '');
  const latestVersion = first('latestVersion', 'latest_version', 'targetVersion', 'target_version');
  return {
    ...source,
    status: first('status', 'upgradeStatus', 'upgrade_status'),
    currentVersion: first(
      'currentVersion',
      'current_version',
      'serviceVersion',
      'service_version',
      'runtimeVersion',
      'runtime_version',
      'version',
    ),
    latestVersion,
    restartSessionId: first(
      'restartSessionId',
      'restart_session_id',
      'upgradeSessionId',
      'upgrade_session_id',
    ),
    summary: first('summary', 'message'),
    latestVersionResolved: !!(
      source.latestVersionResolved ??
      source.latest_version_resolved ??
      latestVersion !== ''
    ),
    forceUpgrade: !!(source.forceUpgrade ?? source.force_upgrade ?? source.status === 'force_upgrade'),
  };
}

interface Call<Data> {
  method?: 'POST' | 'DELETE';
  params?: object;
  read: (reply: unknown) => Data;
}

/** A reply of null is no failure here: whoever has no bot yet gets one. */
async function ask<Data>(path: string, { method, params, read }: Call<Data>): Promise<Data> {
  try {
    return await withTimeLimit((signal) =>
      callService({
        url: `/api/${path}`,
        method,
        params,
        signal,
        send: requestOther,
        read: (_data, reply) => read(reply),
      }),
    );
  } catch (failure) {
    if (failure instanceof ServiceError && failure.code === 'empty') return read(null);
    throw failure;
  }
}

const get = <Data>(path: string, read: Call<Data>['read'], query: Record<string, string> = {}) => {
  const pairs = Object.entries(query).filter(([, value]) => value);
  const text = pairs.map((pair) => pair.map(encodeURIComponent).join('=')).join('&');
  return ask(text ? `${path}?${text}` : path, { read });
};

const post = <Data>(path: string, read: Call<Data>['read'], params: object = {}) =>
  ask(path, { method: 'POST', params, read });

const reading =
  <Name extends string>(names: readonly Name[]) =>
  (reply: unknown) =>
    textFieldsOf(reply, ...names);

const nothing = () => undefined;

/** The service that keeps a bot in the cloud for each user, and binds it to the user's WeChat. */
export const wxBotApi = {
  /** Only tells whether there is a session. */
  getSession: () => get('auth/session', (reply) => reply),

  getBot: () => get('wx/bot', botOf),
  /** The same, for everyday reading. */
  getBotEntry: () => get('wx/bot/entry', botOf),
  deleteBot: () => ask('wx/bot', { method: 'DELETE', read: nothing }),
  unbindBot: () => post('wx/bot/unbind', nothing),

  bindStart: () => post('wx/bind/start', reading(BIND_SESSION_TEXTS)),
  getBindSession: (sessionId: string) => get('wx/bind/session', reading(BIND_SESSION_TEXTS), { sessionId }),
  createBindQrCode: (sessionId: string) => post('wx/qrcode', reading(QR_CODE_TEXTS), { sessionId }),
  checkBindQrStatus: (sessionId: string, qrcode: string) =>
    get('wx/qr-status', reading(QR_STATUS_TEXTS), { sessionId, qrcode }),

  /** Refused with 409 while another restart runs; `wxRefusalText` then names it. */
  restartRuntime: () => post('wx/runtime/restart', reading(RESTART_START_TEXTS)),
  getRuntimeRestartSession: (restartSessionId: string) =>
    get('wx/runtime/restart-session', reading(RESTART_SESSION_TEXTS), { restartSessionId }),

  getServiceUpgradeStatus: () => get('wx/service-upgrade/status', normalizeUpgradeStatus),
  upgradeService: () => post('wx/service-upgrade', normalizeUpgradeStatus),
};

/** What the service itself said to a refusal, in words for the user; empty when it said nothing, or spoke of the session. */
export function wxRefusalText(failure: unknown): string {
  const reply = failure instanceof ServiceError && !isSessionError(failure) ? failure.reply : undefined;
  const { error, message, msg } = textFieldsOf(reply, 'error', 'message', 'msg');
  return error || message || msg;
}

import { parseUrl } from '~/app/base/links/parseUrl';
import { writeChatLog } from '~/app/host/tracking/writeChatLog';
import { getAppLanguage } from '~/i18n/appLanguage';
import { joinSignals } from './joinSignals';
import { buildRequestHeaders, currentAgentId, type RequestHeaders } from './requestHeaders';
import { assertKnownAccount } from './runAccountScopedRequest';
import { isSessionError, redactLogSource, withSessionRetry } from './sessionRecovery';
import { toApiUrl } from './toApiUrl';

declare global {
  interface Window {
    /** Aborts every request that shares it, as long as it stands here. */
    controller?: AbortController;
  }
}

interface TargetOptions {
  url: string;
  method?: string;
  headers?: RequestHeaders;
  /** "opaque" leaves the address as it is; "api" moves service paths onto the gateway. */
  urlKind?: 'api' | 'opaque';
}

/** What isn't named here goes to fetch as it is. */
interface CommonOptions extends TargetOptions, Omit<RequestInit, 'method' | 'headers'> {
  userToken?: string;
  /** Repeat with a renewed session; by default only what reads. */
  retryOnSessionError?: boolean | null;
  /** Let the page-wide controller abort this call too. */
  useGlobalController?: boolean;
}

const TERMINAL = { terminaltype: '10048' };

const prepareUrl = ({ url, urlKind = 'api' }: TargetOptions) => (urlKind === 'api' ? toApiUrl(url) : url);

const readsOnly = (method: string | undefined) => (method || 'GET').toUpperCase() === 'GET';

const isSameOriginUrl = (url: string): boolean =>
  url.startsWith('/') || parseUrl(url, window.location.origin)?.origin === window.location.origin;

const withCookies = (url: string): RequestInit => (isSameOriginUrl(url) ? { credentials: 'include' } : {});

const readJson = (response: Response): Promise<unknown> => response.json().catch(() => null);

interface Call<T> {
  name: string;
  url: string;
  options: CommonOptions;
  /** What this function adds to the caller's fetch options, anew for each attempt. */
  prepare: () => RequestInit;
  read: (response: Response) => Promise<T>;
  /** The value that the call fails with when the status isn't OK. */
  fail: (response: Response) => Promise<unknown>;
}

/** Browsers let a second read of an address wait for the first one, also when that hangs and the user tries again. */
const underWay = new Set<string>();

async function call<T>({ name, url, options, prepare, read, fail }: Call<T>): Promise<T> {
  const { method = 'GET', retryOnSessionError, useGlobalController = true, signal, ...init } = options;
  if (!readsOnly(method)) assertKnownAccount();
  const attempt = async () => {
    const joined = joinSignals([signal, useGlobalController ? window.controller?.signal : undefined]);
    const isFirst = !underWay.has(url);
    const cache = isFirst ? undefined : 'no-store';
    underWay.add(url);
    try {
      const response = await fetch(url, { cache, ...init, method, signal: joined.signal, ...prepare() });
      if (response.ok) return await read(response);
      writeChatLog({ url: redactLogSource(url), status: response.status });
      throw await fail(response);
    } finally {
      if (isFirst) underWay.delete(url);
      joined.release();
    }
  };
  const enabled = retryOnSessionError ?? readsOnly(method);
  return withSessionRetry(attempt, { enabled, source: `${name}:${method}:${url}` });
}

export interface RequestOptions extends CommonOptions {
  /** The body, as JSON. Only a call with parameters carries the session. */
  params?: unknown;
  /** Failures are written to the console and resolve with nothing. */
  swallowHttpError?: boolean;
}

/** What `request` rejects with for a status that isn't OK. */
export interface HttpFailure {
  status: number;
  message: string;
  body: unknown;
}

export function request<T = unknown>(options: RequestOptions & { swallowHttpError: false }): Promise<T>;
export function request<T = unknown>(options: RequestOptions): Promise<T | undefined>;
/** JSON calls whose failure usually doesn't matter. */
export async function request<T>(options: RequestOptions): Promise<T | undefined> {
  const { params, swallowHttpError = true, ...rest } = options;
  const { headers, userToken } = rest;
  try {
    return await call<T>({
      name: 'request',
      url: prepareUrl(rest),
      options: rest,
      prepare: () => {
        // The caller's headers are among the fetch options already.
        if (!params) return {};
        return {
          headers: buildRequestHeaders({ headers, extra: TERMINAL, userToken }),
          body: JSON.stringify(params),
        };
      },
      read: (response) => response.json(),
      fail: async (response): Promise<HttpFailure> => {
        const body = await readJson(response);
        const message = (body as { message?: string } | null)?.message ?? '';
        return { status: response.status, message, body };
      },
    });
  } catch (error) {
    console.error(error);
    if (swallowHttpError) return undefined;
    throw error;
  }
}

export interface RequestGetOptions extends CommonOptions {
  /** Members become the query; null, absent and empty ones are left out. */
  params?: object | null;
  /** Reject with {status, body} instead of the bare status. */
  includeErrorBody?: boolean;
}

function addQuery(url: string, params: unknown): string {
  if (typeof params !== 'object' || params === null || Array.isArray(params)) return url;
  const query = new URLSearchParams();
  for (const [name, value] of Object.entries(params)) {
    if (value !== null && value !== undefined && value !== '') query.append(name, String(value));
  }
  // Services read colons in times and codes as they are.
  const text = query.toString().replace(/%3A/g, ':');
  return text ? `${url}${url.includes('?') ? '&' : '?'}${text}` : url;
}

/** Reads, with the parameters in the query. Rejects with the HTTP status, or with what the platform throws. */
export async function requestGet<T = unknown>(options: RequestGetOptions): Promise<T> {
  const { params, includeErrorBody = false, ...rest } = options;
  const url = addQuery(prepareUrl(rest), params);
  const { headers, userToken } = rest;
  return call<T>({
    name: 'requestGet',
    url,
    options: rest,
    prepare: () => ({
      ...withCookies(url),
      headers: buildRequestHeaders({ headers, extra: TERMINAL, userToken }),
    }),
    read: (response) => response.json(),
    fail: async (response) =>
      includeErrorBody ? { status: response.status, body: await readJson(response) } : response.status,
  });
}

export interface RequestOtherOptions<T = unknown> extends CommonOptions {
  /** The body: texts and forms as they are, anything else as JSON. */
  params?: unknown;
  /** For the language headers; the application's by default. */
  language?: string;
  parseResponse?: (response: Response) => T | Promise<T>;
  /** An OK reply without content gives {success: true}. */
  allowEmptyBody?: boolean;
  /** Reject with a `ResponseError` instead of the bare status. */
  includeErrorBody?: boolean;
  /** The caller's own time limit, cleared when an OK reply arrives. */
  timerId?: ReturnType<typeof setTimeout>;
}

export class ResponseError extends Error {
  readonly statusCode: number;
  responseText?: string;
  /** The body as JSON, else as text; null when it can't be read. */
  responseData?: unknown;

  constructor(readonly response: Response) {
    super(`HTTP_${response.status || 500}`);
    this.statusCode = response.status;
  }
}

function parseOr(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

async function responseError(response: Response): Promise<ResponseError> {
  const error = new ResponseError(response);
  try {
    error.responseText = await response.text();
    if (error.responseText) error.responseData = parseOr(error.responseText);
  } catch {
    error.responseData = null;
  }
  return error;
}

function languageHeaders(language: string): RequestHeaders {
  const isEnglish = String(language).toLowerCase().startsWith('en');
  return { 'x-language': isEnglish ? 'en' : 'zh', 'zolt-language': isEnglish ? 'en-US' : 'zh-CN' };
}

/** Writes, and reads that need to know the agent and the language. Rejects as `requestGet` does. */
export async function requestOther<T = unknown>(options: RequestOtherOptions<T>): Promise<T> {
  const { params, language, parseResponse, allowEmptyBody, includeErrorBody, timerId, ...rest } = options;
  const url = prepareUrl(rest);
  const { headers, userToken } = rest;
  const spoken = languageHeaders(language || getAppLanguage());
  return call<T>({
    name: 'requestOther',
    url,
    options: rest,
    prepare: () => {
      const agent = { terminal_type: 'pelmo', ...TERMINAL, 'X-A2A-Agent-ID': currentAgentId() };
      const all = buildRequestHeaders({ headers, extra: { ...agent, ...spoken }, userToken });
      if (!params) return { ...withCookies(url), headers: all };
      const isReady = typeof params === 'string' || params instanceof FormData;
      // The browser names the type of a form itself, with the line that parts its members.
      if (params instanceof FormData) delete all['Content-Type'];
      return { ...withCookies(url), headers: all, body: isReady ? params : JSON.stringify(params) };
    },
    read: async (response) => {
      clearTimeout(timerId);
      if (allowEmptyBody) {
        const text = await response.text();
        return text.trim() ? JSON.parse(text) : { success: true };
      }
      return parseResponse ? parseResponse(response) : response.json();
    },
    fail: async (response) => (includeErrorBody ? responseError(response) : response.status),
  });
}

export interface RequestFileOptions extends TargetOptions {
  /** Sent with POST only. */
  body?: unknown;
}

export function requestFile(options: RequestFileOptions & { method: 'POST' }): Promise<Response>;
export function requestFile(options: RequestFileOptions): Promise<Blob | { err: unknown }>;
/** Fetches a file; never rejects then. POST sends a payload instead and hands back the bare response. */
export async function requestFile(options: RequestFileOptions): Promise<Response | Blob | { err: unknown }> {
  const { method = 'GET', headers, body } = options;
  const url = prepareUrl(options);
  if (method === 'POST') {
    const lang = getAppLanguage() === 'zh-CN' ? 'CHS' : 'ENS';
    return fetch(url, {
      method,
      headers: buildRequestHeaders({ headers }),
      body: JSON.stringify({ body, lang }),
    });
  }
  const attempt = async () => {
    const response = await fetch(url, { method, headers: buildRequestHeaders({ headers }) });
    if (!response.ok) throw response.status;
    // Of an expired session some services tell in place of the file.
    const isJson = /json/.test(response.headers.get('content-type') ?? '');
    const told: unknown =
      isJson &&
      (await response
        .clone()
        .json()
        .catch(() => undefined));
    if (isSessionError(told)) throw told;
    return response.blob();
  };
  return withSessionRetry(attempt, { source: `requestFile:${method}:${url}` }).catch((err: unknown) => ({
    err,
  }));
}

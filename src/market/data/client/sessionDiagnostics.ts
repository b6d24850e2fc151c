import { writeChatLog } from '~/app/host/tracking/writeChatLog';

interface SessionDiagnosticFields {
  source?: string;
  op?: string;
  hasSession?: boolean;
  fatalReason?: string;
  connectionSource?: string;
  httpStatus?: number | string;
  errorName?: string;
  errorCode?: string;
  errorMessage?: string;
  zoltCode?: string;
}

export interface SessionDiagnosticEvent extends SessionDiagnosticFields {
  event: string;
  level: 'info' | 'warn' | 'error';
}

const HIDDEN = '[REDACTED]';

/** Makes a value fit for a log line: without keys and tokens, without what separates entries, and short. */
export function redactDiagnosticValue(value: unknown, maximum = 240): string {
  return String(value ?? '')
    .replace(/(bearer\s+)[\w.~+/=-]+/gi, `$1${HIDDEN}`)
    .replace(
      /((?:session(?:id|key)?|authorization|cookie|token)["']?\s*[=:]\s*["']?)[^"'\s,;&|]+/gi,
      `$1${HIDDEN}`,
    )
    .replace(/\b[\da-f]{24,}\b/gi, HIDDEN)
    .replace(/[\r\n|]+/g, ' ')
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, maximum);
}

/** What an error tells about itself; the request layer fails with a bare status number. */
export function errorDiagnosticFields(error: unknown) {
  const { name, code, message, status, response } = Object(error);
  const httpStatus = Number(status ?? response?.status ?? (typeof error === 'number' ? error : 0));
  return {
    httpStatus: Number.isFinite(httpStatus) && httpStatus > 0 ? httpStatus : '',
    errorName: redactDiagnosticValue(name, 60),
    errorCode: redactDiagnosticValue(code, 60),
    errorMessage: redactDiagnosticValue(message ?? (typeof error === 'string' ? error : '')),
  };
}

/** Where the user was, without the query: that one may carry the session. */
export function diagnosticRouteContext() {
  const { pathname, hash } = window.location;
  const code = /\/assets\/stock\/([^/?#]+)/.exec(hash)?.[1];
  return {
    route: redactDiagnosticValue(pathname + hash.split('?', 1)[0], 180),
    zoltCode: redactDiagnosticValue(code, 40),
  };
}

export function formatSessionDiagnostic(result: string, fields: SessionDiagnosticFields): string {
  const context = diagnosticRouteContext();
  const entries = Object.entries({
    biz: 'StockDetailSession',
    result,
    module: 'assets',
    scene: 'stockDetail',
    source: fields.source,
    op: fields.op,
    httpStatus: fields.httpStatus,
    fatalReason: fields.fatalReason,
    connectionSource: fields.connectionSource,
    hasSession: fields.hasSession,
    errorName: fields.errorName,
    errorCode: fields.errorCode,
    errorMessage: fields.errorMessage,
    zoltCode: fields.zoltCode || context.zoltCode,
    route: context.route,
  });
  const written = entries.flatMap(([name, value]) => {
    const text = redactDiagnosticValue(value);
    return text ? [`${name}=${text}`] : [];
  });
  return `单券详情会话诊断 | ${written.join(', ')}`;
}

/** Into the host's log. */
export function emitSessionDiagnostic({ event, level, ...fields }: SessionDiagnosticEvent): void {
  writeChatLog(formatSessionDiagnostic(event, fields), { channel: 'native', level, tag: 'OrvexSession' });
}

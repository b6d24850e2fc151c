/*
 * Turns one page's query and subscribe requests into calls on the worker's `HalvoClient`, and
 * turns what comes back into `event` messages for that page. A request is answered at once, by a
 * return value or a thrown error, while the frames arrive later through callbacks and leave
 * through `postResult`. The `subscriptions` map ties the two halves together: a push is posted
 * with the options found there and dropped when there are none. So a successful create adds an
 * entry, a modify rewrites it, and a delete or `destroyAll` removes it.
 */
import { chartCellFlags } from '../frames/chartCellFlags';
import { serializeTableFrame } from '../frames/serializeTableFrame';
import { createScopeLogger } from '../logging/createScopeLogger';
import { sqlLogFields } from '../logging/logFields';
import { isNativePolicyDiagnostic, isServerDetailEnabled, policyProof } from '../logging/logPolicy';
import { leaveOutKnownFields } from '../repeatedFields';
import type {
  FromWorker,
  QueryData,
  ResultOptions,
  RpcRequest,
  SubscribeData,
  TableResult,
  WorkerRequests,
} from '../WorkerMessage';
import { describeErrorCode } from './errorCodes';
import { traceFields } from './logSubscriptionOp';
import { RequestError } from './RequestError';
import type { PushResult, SubscriptionOp, TraceContext } from './subscriptionOp';
import type { WorkerConnection } from './WorkerConnection';

/**
 * Fills in only for an undefined timeout; a 0 passes through and is replaced later by `toSeconds`
 * in `HalvoClient`.
 */
const DEFAULT_TIMEOUT_MS = 30_000;

const log = createScopeLogger('Drumo.ClientRequestManager');

/** Failures are logged where the message leaves, and end there. */
export type PostToPage = (message: FromWorker, transfer?: Transferable[]) => void;

type Request<Type extends keyof WorkerRequests> = RpcRequest<Type, WorkerRequests[Type]['data']>;

/** What the next push of a subscription says about itself; a modify may change it. */
interface PushOptions {
  /**
   * Sent twice in each event, in the message and in its data. A query may leave it undefined; a
   * create falls back to 0.
   */
  sequenceId?: number;
  /**
   * 'chart' adds cell flags to the table; other values are only echoed to the page.
   */
  formatType: string;
  propsLtcTimeZoneMode: string;
  /** Set for a page that keeps the columns. */
  shorten?: (result: TableResult) => void;
}

/** The queries and subscriptions of one page. */
export class ClientRequestManager {
  /**
   * Keyed by the subId that the create was answered with. An entry is what lets a push through to
   * the page.
   */
  private readonly subscriptions = new Map<number, PushOptions>();

  constructor(
    private readonly clientId: string,
    private readonly connection: WorkerConnection,
    private readonly post: PostToPage,
  ) {}

  /** The answer only says that the query is on its way; its result follows as one event. */
  query(request: Request<'query'>): WorkerRequests['query']['answer'] {
    const client = this.connection.getHalvoClient();
    const { sql, timeout = DEFAULT_TIMEOUT_MS } = request.data;
    // A query's options are fixed here, since its result is posted with them; a subscription's are
    // looked up again at each push.
    const options = pushOptions(request.data, request.data.sequenceId);
    const traceContext = traceOf(request);
    this.logRequest('query', request);
    if (!sql) throw new RequestError('缺少 sql 参数');
    // A text that can't be packed comes back as a code, but with no client `Query` throws a plain
    // Error. `PageConnection` logs that one and passes a `RequestError` on without logging.
    const code = client.Query(
      sql,
      (result) => this.postResult(request, options, result),
      timeout,
      traceContext,
    );
    if (code !== 0) throw new RequestError(`查询失败，${describeErrorCode(code)}`);
    return { message: '查询请求已发送' };
  }

  /**
   * Runs without an await from start to end, so a push that arrives as a later event finds the
   * entry made below.
   */
  subscribe(request: Request<'subscribe'>): WorkerRequests['subscribe']['answer'] {
    const { data } = request;
    this.logRequest(data.action === 'modify' ? 'subscribe.modify' : 'subscribe', request);
    const client = this.connection.getHalvoClient();
    // Checks the input and, for a modify or delete, already changes `subscriptions` before the
    // client is called.
    const operation = this.operationOf(request);
    const [result] = client.Subscription([operation]);
    // A new subscription learns its id only from the answer; the other operations bring theirs
    // along.
    const subId = operation.kind === 'create' ? result.subId : operation.subId;
    const { errorCode, svcName } = result;
    if (errorCode !== 0) {
      log.warn('subscribe operation failed', { clientId: this.clientId, subId, errorCode });
      // The id goes with the error: `PageConnection` copies the data of a `RequestError` into the
      // failed response.
      throw new RequestError(`订阅操作失败，${describeErrorCode(errorCode)}`, { sub_id: subId });
    }
    if (data.action === 'create') {
      // Each subscription gets a shortener of its own, made once here. A modify keeps it, because
      // `givenOptions` never names `shorten`.
      this.subscriptions.set(subId, {
        ...pushOptions(data, data.sequenceId ?? 0),
        ...(data.keepsFields && { shorten: leaveOutKnownFields() }),
      });
      if (globalThis.IS_LATER_BUILD)
        log.debug('subscribe state initialized', {
          clientId: this.clientId,
          subId,
          ...pushOptions(data, data.sequenceId ?? 0),
        });
    }
    return { sub_id: subId, svcName, message: `订阅${data.action}成功` };
  }

  /**
   * A text that the codec can't pack is no error here; the name is then ''.
   */
  getSVCName({ data }: Request<'getSVCName'>): WorkerRequests['getSVCName']['answer'] {
    if (!data.sql) throw new RequestError('缺少 sql 参数');
    return { svcName: this.connection.getHalvoClient().getSVCName(data.sql) };
  }

  /** The page has gone: nobody would take what the gateway goes on sending. */
  destroyAll(): void {
    // The ids are copied before the map is cleared, and the map is cleared before the deletions go
    // out, so a push still on its way finds no entry. With no ids the client isn't asked for at
    // all.
    const subIds = Array.from(this.subscriptions.keys());
    this.subscriptions.clear();
    if (subIds.length === 0) return;
    const deletions = subIds.map((subId) => ({ kind: 'delete' as const, subId }));
    this.connection.getHalvoClient().Subscription(deletions);
  }

  /**
   * Throws before anything reaches the client when a field is missing. Beyond translating the
   * request, it updates `subscriptions` for modify and delete.
   */
  private operationOf(request: Request<'subscribe'>): SubscriptionOp {
    const { data } = request;
    switch (data.action) {
      case 'create':
        if (!data.sql) throw new RequestError('缺少 sql 参数');
        return {
          kind: 'create',
          sql: data.sql,
          // Holds on to the create request, so each push carries that request's id, even after a
          // modify with another one.
          cb: (subId, result) => this.onPush(request, subId, result),
          autoSubForDisconnect: Boolean(data.autoResubscribe ?? true),
          traceContext: traceOf(request),
        };
      case 'modify': {
        const { subId, sql } = data;
        if (!sql || subId === undefined) throw new RequestError('缺少 sql 或 subId 参数');
        const known = this.subscriptions.get(subId);
        const given = givenOptions(data);
        // Takes effect at the next push. With { sequenceId: 4, formatType: 'origin' } known and {
        // sequenceId: 5 } given, the entry becomes sequence 5, still 'origin'. An unknown subId
        // gets no entry, though the operation is still sent.
        if (known) this.subscriptions.set(subId, { ...known, ...given });
        if (globalThis.IS_LATER_BUILD && known) logChange({ clientId: this.clientId, subId }, known, given);
        return { kind: 'modify', subId, sql, traceContext: traceOf(request) };
      }
      // Pause and resume leave the entry alone, so pushes after a resume use the same options as
      // before.
      case 'pause':
      case 'resume':
      case 'delete':
        if (data.subId === undefined) throw new RequestError('缺少 subId 参数');
        // Removed before the gateway is told, so that pushes already under way are dropped in
        // `onPush`.
        if (data.action === 'delete') this.subscriptions.delete(data.subId);
        return { kind: data.action, subId: data.subId };
      default:
        // The `satisfies never` stops the build when an action is added without a case; the throw
        // is for a message that doesn't keep to the types.
        throw new RequestError(`未知的订阅操作: ${(data satisfies never as { action: string }).action}`);
    }
  }

  /**
   * Reads the options afresh at each push, which is how a modify reaches a callback made at
   * create.
   */
  private onPush(request: Request<'subscribe'>, subId: number, result: PushResult): void {
    const options = this.subscriptions.get(subId);
    if (!options) return;
    const fields = { clientId: this.clientId, drumoRequestId: request.requestId, subId };
    // A failed push is logged whatever the detail setting, and is still posted below so that the
    // page learns of the error.
    if (!result.ok) log.warn('subscribe push event failed', { ...fields, errorCode: result.errorCode });
    else if (isServerDetailEnabled())
      log.debug('subscribe push event send', {
        ...fields,
        recordCount: result.frame.resultSet.recordCount,
        dataBufferBytes: result.frame.resultSet.dataBuffer.byteLength,
      });
    this.postResult(request, options, result, subId);
  }

  /** Records travel as they came: their buffer changes hands, and whoever shows them reads them. */
  private postResult(
    { requestId, upstreamRequestId }: { requestId: string; upstreamRequestId?: string },
    { sequenceId, formatType, propsLtcTimeZoneMode, shorten }: PushOptions,
    result: PushResult,
    subId?: number,
  ): void {
    // Failures have the same shape as results, with `serializedData` left null. A query's event
    // has no `subId` key at all.
    const data: TableResult = {
      ...(subId !== undefined && { subId }),
      formatType,
      serializedData: null,
      success: result.ok,
      errCode: result.ok ? 0 : result.errorCode,
      errInfo: result.ok ? '' : result.errorMessage,
      sequenceId,
    };
    const transfer: Transferable[] = [];
    if (result.ok) {
      const table = serializeTableFrame(result.frame, { transferBuffer: true, propsLtcTimeZoneMode });
      transfer.push(table.resultSet.dataBuffer);
      if (formatType === 'chart') {
        // Has to read the frame before the post below, since a transferred buffer is detached and
        // can't be read here any more.
        table.flags = chartCellFlags(result.frame);
        transfer.push(table.flags.buffer);
      }
      data.serializedData = table;
      // Comes last because it changes `data` in place and needs the finished table.
      shorten?.(data);
    }
    this.post({ messageType: 'event', requestId, data, sequenceId, upstreamRequestId }, transfer);
  }

  private logRequest(trigger: string, request: Request<'query'> | Request<'subscribe'>): void {
    const { clientId } = this;
    const { data } = request;
    // Pause, resume and delete may bring no sql; '' then also ends the method before the policy
    // proof.
    const sql = ('sql' in data && data.sql) || '';
    const fields = { clientId, ...traceFields(traceOf(request)) };
    const message = `${request.type} worker handle`;
    if (globalThis.IS_LATER_BUILD) log.info(message, { ...fields, ...requestFields(data) });
    else {
      log.debug(message, fields);
      log.debug(`${request.type} worker input detail`, () => ({ ...fields, ...sqlLogFields(sql) }));
    }
    if (!sql || !isNativePolicyDiagnostic()) return;
    // An id without '-ww' counts as one from the shared worker.
    const isShared = !clientId.includes('-ww');
    const scope = isShared ? 'SharedWorker' : 'WebWorker';
    createScopeLogger(`Drumo.NativeDiagnosticPolicyProof.${scope}`).debug(
      `WDC_NATIVE_DIAGNOSTIC_POLICY_PROOF ${trigger.replace('.', ' ')} route`,
      { ...fields, trigger, ...policyProof('drumo', isShared ? 'sharedworker' : 'worker') },
    );
  }
}

/**
 * The page's request id serves as the `drumoUUID`, so log entries on both sides of the client can
 * be matched.
 */
const traceOf = ({
  requestId,
  upstreamRequestId = '',
  data,
}: Request<'query'> | Request<'subscribe'>): TraceContext => ({
  drumoUUID: requestId,
  upstreamRequestId,
  sequenceId: 'sequenceId' in data ? data.sequenceId : undefined,
});

/** What a request asks for, without anything that only its page understands. */
function requestFields(data: QueryData | SubscribeData) {
  // The cast lets one destructuring serve both request types; what a request lacks comes out
  // undefined.
  const { formatType, propsLtcTimeZoneMode, timeout, action, subId, sql } = data as Partial<
    QueryData & { action: string; subId: number }
  >;
  return { formatType, propsLtcTimeZoneMode, timeout, action, subId, ...(sql && sqlLogFields(sql, true)) };
}

/**
 * Uses `||`, so an empty string gets the default just as a missing value does.
 */
const pushOptions = (
  { formatType, propsLtcTimeZoneMode }: ResultOptions,
  sequenceId: number | undefined,
): PushOptions => ({
  sequenceId,
  formatType: formatType || 'origin',
  propsLtcTimeZoneMode: propsLtcTimeZoneMode || 'utc',
});

const OPTION_NAMES = {
  sequenceId: 'sequence id',
  formatType: 'format type',
  propsLtcTimeZoneMode: 'props ltc time zone mode',
} as const;

/**
 * Relies on `givenOptions` leaving out absent keys altogether: an undefined value under its key
 * would pass the `in` test. A value given again unchanged is logged too.
 */
function logChange(fields: object, known: PushOptions, given: Partial<PushOptions>): void {
  for (const name of ['sequenceId', 'formatType', 'propsLtcTimeZoneMode'] as const)
    if (name in given)
      log.debug(`subscribe ${OPTION_NAMES[name]} updated`, {
        ...fields,
        oldValue: known[name],
        newValue: given[name],
      });
}

/** What a modify leaves out stays as it is. */
const givenOptions = ({
  sequenceId,
  formatType,
  propsLtcTimeZoneMode,
}: ResultOptions): Partial<PushOptions> => ({
  ...(sequenceId !== undefined && { sequenceId }),
  ...(formatType && { formatType }),
  ...(propsLtcTimeZoneMode && { propsLtcTimeZoneMode }),
});

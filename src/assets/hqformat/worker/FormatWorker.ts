import { errorText } from '../../drumo/errorText';
import { applyLogConfig } from '../../drumo/logging/applyLogConfig';
import { createScopeLogger } from '../../drumo/logging/createScopeLogger';
import { formatRequestLogFields } from '../../drumo/logging/formatLogFields';
import { sqlLogFields } from '../../drumo/logging/logFields';
import { isFormatDetailEnabled, isNativePolicyDiagnostic, policyProof } from '../../drumo/logging/logPolicy';
import type { RpcRequest, WorkerResponse } from '../../drumo/WorkerMessage';
import { FormatManager } from '../FormatManager';
import type {
  FormatRequest,
  FormatRequests,
  FormatResult,
  InitAnswer,
  PreprocessRequest,
  PreprocessResult,
} from '../FormatMessage';

/** `data` may be missing: it is checked where it is needed. */
type Request = {
  [Type in keyof FormatRequests]: RpcRequest<Type, FormatRequests[Type]['data'] | undefined>;
}[keyof FormatRequests] & { sequenceId?: number };

const FAILURES: Partial<Record<string, string>> = {
  init: 'format manager init failed',
  format: 'format request failed',
  formatChanges: 'format request failed',
  preprocessSql: 'preprocess sql request failed',
  getHQTypeByCodeInfo: 'hqtype query failed',
  getBatchHQTypesByCodeInfo: 'batch hqtype query failed',
};

const log = createScopeLogger('HQFormat.Worker');

/** Answers each request of the page once. Only "init" waits for anything; the others are answered in order. */
export class FormatWorker {
  /** Set once it is ready. */
  private manager: FormatManager | undefined;
  private isInitializing = false;
  private hasNotedSnapshot = false;

  constructor(private readonly post: (response: WorkerResponse, transfer: Transferable[]) => void) {}

  async receive(message: unknown): Promise<void> {
    if (!isRequest(message)) {
      const { messageType } = (message ?? {}) as { messageType?: unknown };
      log.warn('invalid message received', { messageType });
      return;
    }
    applyLogConfig(message.logConfig);
    this.manager?.setWasmDebugEnabled(isFormatDetailEnabled());
    this.noteSnapshot();
    const { requestId, type } = message;
    try {
      // Awaited only where it must be, so that a table is answered before the next message is looked at.
      const answer = this.answer(message);
      const data = answer instanceof Promise ? await answer : answer;
      const output = 'output' in data ? data.output : undefined;
      this.post({ messageType: 'rpc-response', requestId, success: true, data }, output ? [output] : []);
    } catch (error) {
      const errorMessage = errorText(error);
      const failure = FAILURES[type];
      if (failure) log.error(failure, { ...traceOf(message), errorMessage });
      this.post({ messageType: 'rpc-response', requestId, success: false, error: errorMessage }, []);
    }
  }

  private answer(request: Request) {
    switch (request.type) {
      case 'init':
        return this.init(request.data ?? {});
      case 'log-policy':
        return { message: 'log policy applied', timestamp: Date.now() };
      case 'format':
        return this.format(this.ready(), given(request.data, '缺少格式化输入数据'), traceOf(request));
      case 'formatChanges':
        return this.ready().formatChanges(given(request.data, '缺少格式化输入数据'));
      case 'forgetTable':
        this.ready().forgetTable(given(request.data, '缺少格式化输入数据').id);
        return {};
      case 'preprocessSql':
        return this.preprocessSql(this.ready(), given(request.data, '缺少预处理输入数据'), traceOf(request));
      case 'getHQTypeByCodeInfo':
        return this.ready().getHQTypeByCodeInfo(given(request.data, '缺少 HQType 查询输入数据'));
      case 'getBatchHQTypesByCodeInfo': {
        const manager = this.ready();
        const items = request.data?.items;
        return manager.getBatchHQTypesByCodeInfo(
          given(Array.isArray(items) ? items : undefined, '缺少 HQType 批量查询输入数据'),
        );
      }
      default: {
        const { type } = request satisfies never as Request;
        log.warn('unknown request type', { type });
        throw new Error(`未知请求类型: ${type}`);
      }
    }
  }

  private ready(): FormatManager {
    if (!this.manager) throw new Error('FormatManager 未初始化');
    return this.manager;
  }

  /** May be asked again after a failure. */
  private async init({ ping, enableMsgpack = true }: FormatRequests['init']['data']): Promise<InitAnswer> {
    if (ping) return { pong: true };
    if (this.manager) {
      log.debug('format manager init skipped', { reason: 'alreadyInitialized' });
      return { success: true, cached: true };
    }
    if (this.isInitializing) {
      log.warn('format manager init skipped', { reason: 'initializing' });
      throw new Error('正在初始化中，请稍后重试');
    }
    this.isInitializing = true;
    log.debug('format manager init start', { enableMsgpack });
    try {
      const manager = new FormatManager();
      if (!(await manager.initialize(enableMsgpack))) throw new Error('FormatManager 初始化失败');
      manager.setWasmDebugEnabled(isFormatDetailEnabled());
      this.manager = manager;
      log.debug('format manager init completed', { enableMsgpack });
      return { success: true };
    } finally {
      this.isInitializing = false;
    }
  }

  private format(manager: FormatManager, request: FormatRequest, trace: object): FormatResult {
    if (!isFormatDetailEnabled()) return manager.formatSerializedData(request, trace);
    if (isNativePolicyDiagnostic()) proveRoute('format', 'format');
    const start = performance.now();
    log.debug('format request start', { ...trace, ...formatRequestLogFields(request) });
    const result = manager.formatSerializedData(request, trace);
    log.debug('format request completed', {
      ...trace,
      status: result.status,
      cost: performance.now() - start,
    });
    return result;
  }

  private preprocessSql(manager: FormatManager, request: PreprocessRequest, trace: object): PreprocessResult {
    if (isNativePolicyDiagnostic()) proveRoute('preprocess', 'preprocessSql');
    const { sql, hqEnable, needFormatFields } = request;
    const fields = { ...trace, ...sqlLogFields(sql) };
    const needFormatFieldCount = needFormatFields?.length;
    const start = performance.now();
    log.debug('preprocess sql request start', { ...fields, hqEnable, needFormatFieldCount });
    const result = manager.preprocessRequestSQL(request);
    log.debug('preprocess sql request completed', () => ({
      ...fields,
      success: result.success,
      fieldCount: result.fields.length,
      fields: result.fields,
      dependencyKeys: Object.keys(result.dependencies),
      dependencyDetails: Object.entries(result.dependencies).map(
        ([name, list]) => `${name}:${list.join('|')}`,
      ),
      dependencyFieldCount: new Set(Object.values(result.dependencies).flat()).size,
      cost: performance.now() - start,
    }));
    return result;
  }

  /** Shows once that the host's log policy has reached this worker. */
  private noteSnapshot(): void {
    if (this.hasNotedSnapshot || !isNativePolicyDiagnostic()) return;
    this.hasNotedSnapshot = true;
    createScopeLogger('HQFormat.Worker.Diagnostic').info('diagnostic snapshot route verified', {
      type: 'diagnostic-snapshot',
      category: 'diagnostic.snapshot',
      source: 'hqformat',
      runtime: 'worker',
    });
  }
}

const isRequest = (message: unknown): message is Request =>
  (message as { messageType?: unknown } | null)?.messageType === 'rpc-request';

const traceOf = ({ requestId, upstreamRequestId, sequenceId }: Request) => ({
  hqformatRequestId: requestId,
  upstreamRequestId,
  sequenceId,
});

function given<Value>(value: Value | undefined | null, failure: string): Value {
  if (value === undefined || value === null) throw new Error(failure);
  return value;
}

function proveRoute(route: string, trigger: string): void {
  createScopeLogger('HQFormat.NativeDiagnosticPolicyProof.WebWorker').debug(
    `WDC_NATIVE_DIAGNOSTIC_POLICY_PROOF ${route} route`,
    { trigger, ...policyProof('hqformat', 'worker') },
  );
}

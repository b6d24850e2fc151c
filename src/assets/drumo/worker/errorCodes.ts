/**
 * Turns numeric error codes into Chinese texts. describeErrorCode puts the decimal and the padded
 * hexadecimal form before the text from errorCodeMessage, which tries the range of statement
 * errors first, then the table, then a fallback for unknown codes.
 */
export const NOT_CONNECTED = 8197;
export const QUERY_UNREADABLE = 12317;

/** From here on, codes count the gateway's own statement errors, from 1 to 256. */
const SERVER_SQL_ERROR = 65535;

const errorCodeMessages: Record<number, string> = {
  0: '成功',
  1: '响应内部ID错误',
  2: '响应子版本错误',
  3: '响应反序列化错误',
  4096: '初始化错误(起点)',
  4097: '重复初始化',
  4098: '未初始化',
  4099: '初始化参数错误',
  4100: '已关闭',
  4101: '获取服务名错误',
  4102: 'SessionID为空',
  4103: 'TS模式启动失败',
  4104: 'TS模式无法重连',
  4105: 'TS模式不支持该操作',
  8192: '连接错误(起点)',
  8193: '重复连接',
  8194: '发起连接失败',
  8195: '连接失败',
  8196: '断开连接超时',
  [NOT_CONNECTED]: '未连接',
  8198: '重连成功但认证失败',
  8199: '连接超时',
  8200: '断开连接错误',
  8201: '重连超时',
  8202: '重连失败',
  8203: '未认证',
  12288: '消息处理错误(起点)',
  12289: '订阅总量超过上限',
  12290: '错误的订阅编号',
  12291: 'SQL解析失败',
  12292: '订阅操作缓冲区已满',
  12293: '订阅没有指定推送间隔',
  12294: '从SQL中获取资源名失败',
  12295: '订阅修改时服务名有变更',
  12296: '获取合并订阅失败',
  12297: '分配查询组失败',
  12298: '订阅状态错误',
  12299: '协同查询组不能添加非协同查询',
  12300: '查询组满了',
  12301: '组满了',
  12302: '查询组检查错误',
  12303: 'Session认证失败',
  12304: '序列化失败',
  12305: '处理操作失败',
  12306: '发送请求失败',
  12307: '虚拟链接断开导致操作无法发出',
  12308: '根据查询组ID获取查询组的资源名失败',
  12309: '订阅创建虚拟连接失败',
  12310: '二进制虚拟连接创建失败',
  12311: '处理操作组ID失败',
  12312: '操作无效或被忽略',
  12313: 'Java获取帧错误',
  12314: '查询发送消息失败',
  12315: '查询创建虚拟连接失败',
  12316: '查询回调失败',
  [QUERY_UNREADABLE]: '查询反序列化失败',
  12318: '查询消息头无效',
  [SERVER_SQL_ERROR]: '服务端SQL执行错误(基础)',
};

/**
 * The range check excludes the base itself: 65538 - 65535 = 3 gives statement error 3, while 65535
 * falls through to its table entry and 65792, being 257 above, ends as unknown.
 */
export function errorCodeMessage(code: number): string {
  const sqlError = code - SERVER_SQL_ERROR;
  if (sqlError > 0 && sqlError <= 256) return `服务端SQL执行错误 (错误码: ${sqlError})`;
  return errorCodeMessages[code] ?? `未知错误(0x${hex(code)})`;
}

/**
 * Pads to four digits but never cuts: 0 gives 0x0000, 65538 gives 0x10002. As hex is a const
 * defined below, no call may happen while this module is still being evaluated.
 */
export const describeErrorCode = (code: number): string =>
  `错误码: ${code} (0x${hex(code).padStart(4, '0')}) - ${errorCodeMessage(code)}`;

/** Negative codes as the 32 bits that they are. */
const hex = (code: number) => (code >>> 0).toString(16).toUpperCase();

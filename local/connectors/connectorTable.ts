/**
 * Describes the outside services that a user can connect: their names in two languages, how they
 * authenticate, what must be filled in beforehand and what can be found in them. The table is
 * fixed data; whether a user has a connector switched on is kept elsewhere, by user and code.
 * Small helpers build the repeated authentication and field records, so the entries differ only in
 * what is their own.
 */
interface Field {
  key: string;
  required: boolean;
  type: string;
  label: { 'zh-CN': string; 'en-US': string };
}

export interface ConnectorEntry {
  /**
   * Identifies the connector in lookups and stored connections, so it must be unique. The
   * connection that a reset restores names "research-mailbox" literally, so renaming that code
   * would leave it without an entry.
   */
  code: string;
  /**
   * A question may name a connector by this or the English name, and the match is exact. If two
   * shared a name, the first one switched on would be taken.
   */
  nameCn: string;
  nameEn: string;
  descriptionCn: string;
  descriptionEn: string;
  /**
   * The provider equals the code in every entry below. The mode is CUSTOM where the user brings
   * something of his own, and exactly those entries have fields.
   */
  auth: { type: string; mode: string; provider: string };
  fields?: Field[];
  /**
   * The research library's text quotes its accepted key in both languages, so a new key has to be
   * changed in three places.
   */
  introCn?: string;
  introEn?: string;
  /** The only key that the service takes. */
  accepts?: string;
  /**
   * A whole request in the user's voice, given for two of the connectors.
   */
  promptCn?: string;
  promptEn?: string;
  /** What one finds there. */
  contentCn: string;
  /**
   * A phrase without a full stop, unlike the prompts.
   */
  contentEn: string;
}

const oauth = (provider: string) => ({ type: 'OAUTH2', mode: 'STANDARD', provider });
const withKey = (provider: string) => ({ type: 'API_KEY', mode: 'CUSTOM', provider });
/**
 * Each field built here is required; an optional one would need another parameter.
 */
const field = (key: string, type: string, zh: string, en: string): Field => ({
  key,
  type,
  required: true,
  label: { 'zh-CN': zh, 'en-US': en },
});

/**
 * Lookups take the first match, so the order matters only if codes or names repeat.
 */
export const connectorTable: readonly ConnectorEntry[] = [
  {
    code: 'cloud-notes',
    nameCn: '云端笔记',
    nameEn: 'Cloud Notes',
    descriptionCn: '读取你的调研笔记和会议记录',
    descriptionEn: 'Reads your research notes and minutes',
    auth: oauth('cloud-notes'),
    promptCn: '把我最近一周的调研笔记整理成三条结论。',
    promptEn: 'Boil my research notes of the past week down to three findings.',
    contentCn: '3 篇调研笔记，最近一篇写于昨天',
    contentEn: '3 research notes, the last one from yesterday',
  },
  {
    code: 'shared-documents',
    nameCn: '协作文档',
    nameEn: 'Shared Documents',
    descriptionCn: '访问团队共享的文档、表格和知识库',
    descriptionEn: 'Opens documents, sheets and the knowledge base that your team shares',
    auth: oauth('shared-documents'),
    contentCn: '2 份团队文档和 1 张估值表',
    contentEn: '2 documents of your team and a valuation sheet',
  },
  {
    code: 'feishu',
    nameCn: '飞书',
    nameEn: 'Feishu',
    descriptionCn: '通过你自己的飞书应用读取文档和消息',
    descriptionEn: 'Reads documents and messages through a Feishu app of your own',
    auth: { type: 'OAUTH2', mode: 'CUSTOM', provider: 'feishu' },
    fields: [field('appId', 'text', '应用 ID', 'App ID')],
    contentCn: '投研群里的 5 条讨论',
    contentEn: '5 messages of the research group',
  },
  {
    code: 'research-library',
    nameCn: '研究文库',
    nameEn: 'Research Library',
    descriptionCn: '检索机构订阅的研究报告',
    descriptionEn: 'Searches the research that your firm subscribes to',
    auth: withKey('research-library'),
    fields: [field('apiKey', 'password', '访问密钥', 'Access key')],
    introCn: '在研究文库的“账户 → 开放接口”中生成密钥。本机的文库接受 library-2026。',
    introEn:
      'Create a key in the library under “Account → Interfaces”. The library on this machine takes library-2026.',
    accepts: 'library-2026',
    contentCn: '4 篇最近一个月的研究报告',
    contentEn: '4 research reports of the past month',
  },
  {
    code: 'data-warehouse',
    nameCn: '数据仓库',
    nameEn: 'Data Warehouse',
    descriptionCn: '用自然语言查询公司内部数据',
    descriptionEn: 'Answers questions from your firm’s own data',
    auth: withKey('data-warehouse'),
    fields: [field('certificate', 'file', '客户端证书', 'Client certificate')],
    contentCn: '一张内部数据表',
    contentEn: 'one internal table',
  },
  {
    code: 'research-mailbox',
    nameCn: '研报邮箱',
    nameEn: 'Research Mailbox',
    descriptionCn: '整理券商发来的晨会纪要和研究报告',
    descriptionEn: 'Sorts the morning notes and reports that brokers send',
    auth: withKey('research-mailbox'),
    fields: [
      field('address', 'text', '邮箱地址', 'Address'),
      field('password', 'password', '授权码', 'App password'),
    ],
    promptCn: '今天收到的研报里，有哪些评级变化？',
    promptEn: 'Which ratings have changed in today’s research mail?',
    contentCn: '今天收到的 6 封邮件，其中 2 封提到评级变化',
    contentEn: '6 messages of today, 2 of them about changed ratings',
  },
];

import { ORVEX_CHAT_AGENT_ID } from '~/app/base/conversation/chatConstants';
import { newId } from '~/app/base/records/dataHelpers';
import type { AgentCard, AgentDescriptor, AgentSkill } from './AgentDescriptor';

/** On the page's own origin, and posted to as it stands: the gateway's prefix does not apply to it. */
export const a2aEndpoint = '/api/a2a';

const skill = (
  id: string,
  name: [zh: string, en: string],
  description: [zh: string, en: string],
  more?: Partial<AgentSkill>,
  chinese: 'zh' | 'cn' = 'zh',
): AgentSkill => ({
  id,
  name: JSON.stringify({ [chinese]: name[0], en: name[1] }),
  description: JSON.stringify({ [chinese]: description[0], en: description[1] }),
  ...more,
});

/** Answers of these two come as display trees. */
const reportFormats = {
  inputModes: ['text/plain'],
  outputModes: ['text/plain', 'application/json', 'application/vnd.zolt.agent.uistate-v1+json'],
};

const skills: AgentSkill[] = [
  skill(
    'deep_analysis',
    ['深度股票分析', 'In-depth Stock Analysis'],
    [
      '提供个股基本面/技术面分析、行业趋势研判、财报解读与估值建模等全方位股票研究服务',
      'Comprehensive equity research including fundamental/technical analysis, industry trend assessment, and financial statement analysis with valuation modeling',
    ],
  ),
  skill(
    'market_dynamics',
    ['市场动态解构', 'Market Dynamics Analysis'],
    [
      '实时解析新闻事件对股价的影响，追踪资金流向与主力行为，洞察市场脉搏',
      'Real-time analysis of news impact on stock prices, tracking capital flows and institutional behaviors for market insights',
    ],
  ),
  skill(
    'strategic_output',
    ['策略化输出', 'Strategic Investment Advisory'],
    [
      '结合用户风险偏好制定个性化操作策略，提供压力测试与回撤控制方案',
      'Personalized investment strategies based on risk preferences, including stress testing and drawdown control solutions',
    ],
  ),
  skill(
    'zolt_deep_reasoning',
    ['深度推理分析', 'Deep Reasoning Analysis'],
    [
      '深度推理分析师，具备强大的逻辑推理和复杂问题分析能力，能够进行多层次的深度思考、逐步推理解决复杂问题，提供深入的分析和洞察',
      'Deep reasoning analyst with powerful logical reasoning and complex problem analysis capabilities, capable of multi-level deep thinking and step-by-step reasoning to solve complex problems, providing in-depth analysis and insights',
    ],
    { tags: ['推理', 'reasoning', '分析', 'analysis', '深度思考', 'logical'], ...reportFormats },
    'cn',
  ),
  skill(
    'zolt_deep_research',
    ['深度研究专家', 'Deep Research Expert'],
    [
      '深度研究专家，融合先进的信息收集、数据分析和推理能力，能够从海量多源数据中挖掘洞察，运用专业研究框架进行深入分析，为复杂问题提供全面、准确的研究报告和决策支持',
      'Deep research expert that integrates advanced information gathering, data analysis and reasoning capabilities, capable of mining insights from massive multi-source data, applying professional research frameworks for in-depth analysis, and providing comprehensive and accurate research reports and decision support for complex problems',
    ],
    {
      tags: [
        '研究',
        'research',
        '数据分析',
        'data-analysis',
        '信息收集',
        'information-gathering',
        '专业框架',
        'professional-framework',
        '金融',
        'finance',
      ],
      ...reportFormats,
    },
    'cn',
  ),
];

const agentCard: AgentCard = {
  name: JSON.stringify({ zh: '智能金融助理', en: 'orvex chat' }),
  description: JSON.stringify({
    agentId: ORVEX_CHAT_AGENT_ID,
    agentDescription: {
      zh: '2023年诞生的智能金融助理，由Zolt（Zolt）AI团队与金融专家团队联合开发，融合近30年金融领域知识及实时全球金融数据，为投资者提供全方位金融咨询与投资决策支持',
      en: 'Intelligent financial assistant launched in 2023, jointly developed by Zolt AI team and financial experts, integrating 30 years of financial expertise and real-time global financial data to provide comprehensive financial consulting and investment decision support',
    },
  }),
  url: a2aEndpoint,
  version: '1.0.0',
  capabilities: { streaming: true, pushNotifications: false, stateTransitionHistory: false },
  defaultInputModes: ['text/plain', 'application/json'],
  defaultOutputModes: ['text/plain', 'application/json'],
  skills,
  documentationUrl: '',
  provider: { name: 'orvex', contact: '' },
  security: [{ apiKey: [] }],
  securitySchemes: { apiKey: { type: '', name: '', in: '' } },
  supportsAuthenticatedExtendedCard: false,
};

export const orvexChat = { agentCard, businessCode: 438 };

const questionParameter = {
  description: { en: 'Enter your question or need', zh: '输入您的问题或需求' },
  key: 'user_input',
  value: '',
};

const welcome = {
  en: `Hello! I'm Orvex Agent, an intelligent assistant that can help you with various tasks and questions.

I can help you with:
• Answering various knowledge questions
• Providing life and work advice
• Assisting with daily tasks
• Performing simple data analysis

💡 Try asking me:
• "What's the weather today?"
• "How to improve work efficiency?"`,
  zh: `您好！我是 Orvex Agent，一个智能助手，能够帮助您处理各种任务和问题。

我可以帮助您：
• 回答各种知识问题
• 提供生活和工作建议
• 协助完成日常任务
• 进行简单的数据分析

💡 试试问我：
• "今天天气怎么样？"
• "如何提高工作效率？"`,
};

/** The agent that a conversation talks to when no other is chosen. */
export const pelmoQAconfig: AgentDescriptor = {
  agentId: '019c54a6-4e9f-788b-af9d-a34eb40e288b',
  businessCode: 438,
  config: {
    anchor: {
      description: {
        en: 'Create an exclusive conversation to get comprehensive services from the intelligent assistant.',
        zh: '创建一个专属对话，获取智能助手的全方位服务。',
      },
      example: {
        en: 'For example: Ask how to plan a trip and get detailed travel advice and itinerary arrangements',
        zh: '例如：询问如何规划旅行，获取详细的旅行建议和行程安排',
      },
      pageTitle: { en: 'Create Customer Profile', zh: '创建客户档案' },
      title: { en: 'Intelligent Assistant Service', zh: '智能助手服务' },
      params: [questionParameter],
    },
    business_code: 438,
    introduction: { text: welcome },
    introductionAnchor: { text: welcome },
    name: { en: 'Orvex Agent', zh: 'Orvex Agent' },
    url: a2aEndpoint,
  },
  contextId: newId(),
  createDate: '2026-02-13 09:38:32',
  updateDate: '2026-02-13 10:51:36',
  deleteFlag: 0,
  id: 6,
  name: 'ZoltAI',
  anchorParams: [],
  params: JSON.stringify([questionParameter]),
  question: '',
  type: 1,
  userId: '',
};

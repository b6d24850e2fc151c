/** How the A2A protocol lets an agent describe itself. */
export interface AgentCard {
  /** JSON text with `zh` and `en`. */
  name: string;
  description: string;
  url: string;
  version: string;
  capabilities: { streaming: boolean; pushNotifications: boolean; stateTransitionHistory: boolean };
  defaultInputModes: string[];
  defaultOutputModes: string[];
  skills: AgentSkill[];
  documentationUrl: string;
  provider: { name: string; contact: string };
  security: { apiKey: string[] }[];
  securitySchemes: { apiKey: { type: string; name: string; in: string } };
  supportsAuthenticatedExtendedCard: boolean;
}

export interface AgentSkill {
  id: string;
  name: string;
  description: string;
  tags?: string[];
  inputModes?: string[];
  outputModes?: string[];
}

export interface LocalizedText {
  zh?: string;
  en?: string;
}

interface AgentParameter {
  description: LocalizedText;
  key: string;
  value: string;
}

/** The expert that a conversation talks to. */
export interface ExpertMeta {
  agentId?: string;
  name?: string;
  canonicalName?: string;
  alias?: string;
  identity?: string;
  icon?: string;
  description?: string;
  capability?: string;
  sampleQuestions?: string[];
  domains?: unknown;
  scenarios?: unknown;
}

/** The digital twin of an advisor that a conversation talks to. */
export interface PersonalAssistant {
  relationshipId?: number | string;
  digitalHumanId?: number | string;
  userId?: number | string;
  displayName?: string;
  /** The advisor's own name for it; `remarkName` is the user's. */
  originalName?: string;
  remarkName?: string;
  consultationName?: string;
  avatarUrl?: string;
  conversations?: { contextId: string; [name: string]: unknown }[];
}

/** The agent that a conversation talks to. */
export interface AgentDescriptor {
  agentId?: string;
  businessCode?: number | string;
  config?: {
    anchor?: {
      description?: LocalizedText;
      example?: LocalizedText;
      pageTitle?: LocalizedText;
      title?: LocalizedText;
      params?: AgentParameter[];
    };
    business_code?: number;
    introduction?: { text?: LocalizedText };
    introductionAnchor?: { text?: LocalizedText };
    name?: LocalizedText;
    url?: string;
  };
  contextId?: string;
  createDate?: string;
  updateDate?: string;
  deleteFlag?: number;
  id?: number;
  name?: string;
  anchorParams?: { key?: string; value?: unknown }[];
  /** JSON text of a list. */
  params?: string;
  question?: string;
  type?: number;
  userId?: string;
  personalAssistant?: PersonalAssistant | null;
  expertMeta?: ExpertMeta | null;
}
